import type { Answer, Answers } from './notation.ts'

const files = import.meta.glob<Record<string, Answers>>(['./*.ts', '!./index.ts', '!./notation.ts'], {
  eager: true,
})

/** By method and path: whatever the files beside this one export. A call without a shape answers as it likes. */
export const answerShapes = new Map<string, Answer>()
for (const [path, shape] of Object.values(files).flatMap((file) =>
  Object.values(file).flatMap(Object.entries),
)) {
  const key = path.startsWith('GET ') ? path : `POST ${path}`
  if (answerShapes.has(key)) throw new Error(`two shapes for the answer of ${path}`)
  answerShapes.set(key, shape)
}
