import type { Area } from '../area.ts'

const files = import.meta.glob<Record<string, Area>>(['./*.ts', '!./index.ts'], { eager: true })

/** Everything that the platform answers: whatever the files beside this one export. */
export const areas: Area[] = Object.values(files).flatMap((file) => Object.values(file))
