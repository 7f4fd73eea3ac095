import { onBeforeUnmount, ref } from 'vue'

/** Semitones above the ground note, a step each; played over and over. */
const MELODY = [
  0, 7, 12, 16, 19, 16, 12, 7, -3, 4, 9, 12, 16, 12, 9, 4, -7, 0, 5, 9, 12, 9, 5, 0, -5, 2, 7, 11, 14, 11, 7,
  2,
]
const STEP = 0.28
const GROUND = 261.6

/** A quiet loop that the phone plays by itself: nothing has to be fetched for it. Many browsers wait for a tap. */
export function useMusic() {
  const isPlaying = ref(false)
  const context = new AudioContext()
  const follow = () => (isPlaying.value = context.state === 'running')
  context.addEventListener('statechange', follow)
  follow()

  let step = 0
  let next = 0
  const timer = setInterval(() => {
    if (context.state !== 'running') return
    next = Math.max(next, context.currentTime)
    for (; next < context.currentTime + 1; next += STEP) playNote(MELODY[step++ % MELODY.length]!, next)
  }, 400)

  function playNote(semitone: number, at: number) {
    const [tone, volume] = [context.createOscillator(), context.createGain()]
    tone.type = 'triangle'
    tone.frequency.value = GROUND * 2 ** (semitone / 12)
    volume.gain.setValueAtTime(0, at)
    volume.gain.linearRampToValueAtTime(0.08, at + 0.02)
    volume.gain.exponentialRampToValueAtTime(0.0005, at + 1.2)
    tone.connect(volume).connect(context.destination)
    tone.start(at)
    tone.stop(at + 1.2)
  }

  onBeforeUnmount(() => {
    clearInterval(timer)
    void context.close()
  })
  return {
    isPlaying,
    toggle: () => (context.state === 'running' ? context.suspend() : context.resume()),
  }
}
