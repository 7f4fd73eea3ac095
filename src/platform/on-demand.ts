import { afterFirstFrame } from './idle'

type Functions = Record<string, any>
/** The same functions, each answering a promise. */
export type OnDemand<Module extends Functions> = {
  readonly [Name in keyof Module]: (
    ...given: Parameters<Module[Name]>
  ) => Promise<Awaited<ReturnType<Module[Name]>>>
}

/**
 * The functions of a module that the first page can be painted without: it arrives after that, or with the first call.
 */
export function onDemand<Module extends Functions>(load: () => Promise<Module>): OnDemand<Module> {
  const arrive = async (): Promise<Module> => {
    await afterFirstFrame
    return load()
  }
  // A lost line is told when somebody calls; the next call tries again.
  arrive().catch(() => {})
  return new Proxy({} as Record<string, unknown>, {
    get: (known, name: string) =>
      (known[name] ??= async (...given: unknown[]) => (await arrive())[name](...given)),
  }) as OnDemand<Module>
}
