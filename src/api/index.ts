import { onDemand } from '@/platform/on-demand'
import type { allCalls } from './all-calls'

/** The one object through which pages reach the platform: every call by its name. `all-calls` lists them. */
const httpService = onDemand(async () => (await import('./all-calls')).allCalls) as unknown as typeof allCalls

export default httpService
