import type { Seed } from './seed.ts'

const files = import.meta.glob<Record<string, Seed>>(['./*.ts', '!./index.ts', '!./seed.ts'], { eager: true })

/** Read when somebody asks: a seed may itself need what is made of all of them. */
export const seeds = (): Seed[] => Object.values(files).flatMap((file) => Object.values(file))
