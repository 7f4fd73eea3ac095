import type { Edition } from './edition'
import { dv } from './editions/dv'
import { mora } from './editions/mora'
import { pel } from './editions/pel'
import { qz } from './editions/qz'
import { tk } from './editions/tk'
import { ub } from './editions/ub'
import { vx } from './editions/vx'

export { setEnv, setRZEnv } from './bases'
export { protocol } from './protocol'

const editions: Record<string, Edition> = { dv, qz, pel, vx, ub, tk, mora }
const wanted = import.meta.env.VITE_EDITION ?? 'dv'
const edition = editions[wanted]
if (!edition) throw new Error(`unknown edition "${wanted}": one of ${Object.keys(editions).join(', ')}`)

/** The settings of the edition that this build serves; only `loginMode` changes while it runs. */
export const sysConfigTravel: Edition = edition
