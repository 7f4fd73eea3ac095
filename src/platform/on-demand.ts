import { afterFirstFrame } from './idle'
import { TransportError } from './transport-error'

type Functions = Record<string, any>
/** The same functions, each answering a promise. */
export type OnDemand<Module extends Functions> = {
  readonly [Name in keyof Module]: (
    ...given: Parameters<Module[Name]>
  ) => Promise<Awaited<ReturnType<Module[Name]>>>
}

let notice = (): void => {}
/** What a person sees who asked for something that can't be fetched. */
export const setLostLineNotice = (tell: () => void): void => void (notice = tell)
export const tellOfLostLine = (): void => notice()

/**
 * What has arrived is kept. Even a module that it has, the browser hands over only some tasks later, and a question to the
 * platform needs several of them one after the other.
 */
export function keep<Module>(load: () => Promise<Module>): () => Promise<Module> {
  let kept: Module | undefined
  return async () => (kept ??= await load())
}

/** Fetches a part of the app that somebody waits for. When it can't be had, the next call tries again. */
export async function fetchPart<Module>(load: () => Promise<Module>): Promise<Module> {
  try {
    return await load()
  } catch (error) {
    console.error(error)
    tellOfLostLine()
    throw new TransportError('network', '')
  }
}

/**
 * The functions of a module that the first page can be painted without: it arrives after that, or with the first call.
 */
export function onDemand<Module extends Functions>(load: () => Promise<Module>): OnDemand<Module> {
  const arrive = keep(async () => {
    await afterFirstFrame
    return load()
  })
  arrive().catch(() => {})
  return new Proxy({} as Record<string, unknown>, {
    get: (known, name: string) =>
      (known[name] ??= async (...given: unknown[]) => (await fetchPart(arrive))[name](...given)),
  }) as OnDemand<Module>
}
