/*
 * Checks `objectionToFiles` case by case: the picked files, those already present, the options of
 * the chooser and the text expected, or undefined where nothing stands against them.
 */
import { expect, test } from 'vitest'
import type { Attachment } from './attachment'
import { billUploads, fileMaxSize, objectionToFiles, withDefaults, type UploadOptions } from './upload-rules'

/**
 * Four signs of base64 stand for three bytes, so `size` bytes need size / 3 * 4 signs. They begin
 * with the name, which keeps files of different names from counting as repeated.
 */
const file = (name: string, size = 3, type = ''): Attachment => ({
  name,
  type,
  base64Content: `data:${type};base64,${name.padEnd((size / 3) * 4, 'A').slice(0, (size / 3) * 4)}`,
})
/**
 * Three such files come to just under 4194304 bytes, so the 300 bytes of the photo are enough to
 * exceed the total.
 */
const third = (fileMaxSize - 1) / 3
const photo = file('a.jpg', 300, 'image/jpeg')
const onlyPdf = billUploads(true, '0')

test.each<[string, Attachment[], Attachment[], UploadOptions, string | undefined]>([
  ['pictures and documents', [photo, file('b.PDF')], [], {}, undefined],
  [
    'as much as is allowed',
    [file('a.pdf', third)],
    [file('b.pdf', third), file('c.pdf', third)],
    {},
    undefined,
  ],
  [
    'more in all',
    [photo],
    [file('b.pdf', third), file('c.pdf', third), file('d.pdf', third)],
    {},
    '文件总量大小不能超出4M',
  ],
  ['too large by itself', [file('a.pdf', fileMaxSize + 2)], [], {}, 'a.pdf已超过允许上传的最大值4M'],
  ['a program', [file('a.exe')], [], {}, '该.exe类型不允许上传'],
  ['a picture where only PDF counts', [photo], [], onlyPdf, '该.jpg类型不允许上传'],
  ['a file twice', [photo], [photo], {}, 'a.jpg文件重复上传'],
  ['another photo of the same name', [photo], [file('a.jpg', 600, 'image/jpeg')], {}, undefined],
  ['too many', [photo], [file('b.pdf')], { count: 1 }, '仅可选1张'],
])('%s', (_, picked, present, options, objection) => {
  expect(objectionToFiles(picked, present, withDefaults(options))).toBe(objection)
})
