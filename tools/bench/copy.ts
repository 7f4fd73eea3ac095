import { cpSync, readdirSync, symlinkSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('../..', import.meta.url))
const LEFT_OUT = ['node_modules', 'dist', 'tools', '.git'].map((name) => join(root, name))

/**
 * A copy of the project with the bench's own pages in it, and each of its sub-packages so many times. The project
 * itself knows nothing of either.
 */
export function copyProject(folder: string, times: number): string {
  cpSync(root, folder, {
    recursive: true,
    filter: (path) => !LEFT_OUT.includes(path),
  })
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'))
  const pages = join(folder, 'src/pages')
  cpSync(join(root, 'tools/bench/pages'), join(pages, 'package-bench'), { recursive: true })
  for (const name of readdirSync(pages)) {
    for (let copy = 2; copy <= times; copy++) {
      cpSync(join(pages, name), join(pages, `${name}-${copy}`), { recursive: true })
    }
  }
  return folder
}
