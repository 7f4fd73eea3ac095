import { getCurrentScope, onScopeDispose } from 'vue'

/**
 * App-wide events by name, delivered at once to those who listen at that moment; nothing is kept for late listeners.
 *
 * A listener belongs to the page in whose life it was added and ends with it, so leaving a page half-way never leaves
 * one behind. Inside a component it ends with the component. The caller may end it sooner with the returned function.
 */
declare global {
  /** Their names, each with what comes along: `src/app-events.ts`. */
  interface AppEvents {}
}
export type EventName = keyof AppEvents
type Payload<Name extends EventName> = AppEvents[Name]
/** An event that brings nothing is sent without a payload. */
type Sent<Name extends EventName> = Payload<Name> extends void ? [] : [payload: Payload<Name>]
type Handler<T = any> = (payload: T) => void
interface Listener {
  handler: Handler
  owner: number | undefined
}

/** The page stack tells which page is at work, and lets a listener work for its own. */
interface Owners {
  current(): number | undefined
  runAs(owner: number | undefined, work: () => void): void
}

const listeners = new Map<EventName, Set<Listener>>()
let owners: Owners = { current: () => undefined, runAs: (_, work) => work() }
export const setEventOwners = (given: Owners): void => void (owners = given)

export function on<Name extends EventName>(name: Name, handler: Handler<Payload<Name>>): () => void {
  const listener: Listener = { handler, owner: owners.current() }
  const ofName = listeners.get(name) ?? new Set()
  listeners.set(name, ofName.add(listener))
  const stop = () => {
    ofName.delete(listener)
  }
  if (getCurrentScope()) onScopeDispose(stop)
  return stop
}

export function once<Name extends EventName>(name: Name, handler: Handler<Payload<Name>>): () => void {
  const stop = on(name, (payload) => {
    stop()
    handler(payload)
  })
  return stop
}

/** Without a handler every listener of the name goes: only for giving up a pending choice of approvers. */
export function off(name: EventName, handler?: Handler): void {
  if (!handler) return void listeners.get(name)?.clear()
  for (const listener of listeners.get(name) ?? []) {
    if (listener.handler === handler) listeners.get(name)!.delete(listener)
  }
}

export function emit<Name extends EventName>(name: Name, ...[payload]: Sent<Name>): void {
  deliver(name, payload, () => true)
}

/** Answers one page only, where several forms of a kind may wait for the same event. */
export function emitTo<Name extends EventName>(
  owner: number | undefined,
  name: Name,
  ...[payload]: Sent<Name>
): void {
  deliver(name, payload, (listener) => listener.owner === owner)
}

function deliver(name: EventName, payload: unknown, wanted: (listener: Listener) => boolean): void {
  const hearers = Array.from(listeners.get(name) ?? [])
  for (const listener of hearers) {
    if (!wanted(listener)) continue
    try {
      owners.runAs(listener.owner, () => listener.handler(payload))
    } catch (error) {
      // One listener's fault must not keep the others from hearing; the app's error hook still learns of it.
      queueMicrotask(() => {
        throw error
      })
    }
  }
}

/** Called by the page stack when a page has gone. */
export function dropListenersOf(owner: number): void {
  for (const ofName of listeners.values()) {
    for (const listener of ofName) if (listener.owner === owner) ofName.delete(listener)
  }
}
