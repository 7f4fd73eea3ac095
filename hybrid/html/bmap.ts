/*
 * Draws a Baidu map from the page's query parameters, then puts markers and text labels on it as
 * the parent window asks. A message is JSON text that picks an entry of `actions`, and a click
 * goes back through `tellApp` as `clickMark`. The listener is in place before `ready` is sent, so
 * the parent should wait for that before it posts. If loading or setting up fails, the app hears
 * `unavailable` instead.
 */
import { loadBaidu, tellApp, type BaiduMap, type LngLat } from '../vendors'

/** A map with markers, which its host adds and steers by messages. A tap on a label is told to the host. */
interface Callout {
  content?: string
  color?: string
  bgColor?: string
  fontSize?: number
  padding?: number
  borderRadius?: number
  textAlign?: string
}

interface Marker {
  id: string | number
  latitude: number
  longitude: number
  callout?: Callout
}

const query = new URLSearchParams(location.search)
/**
 * A missing parameter becomes 0, since `Number(null)` is 0; text that is no number becomes NaN.
 */
const numberOf = (name: string): number => Number(query.get(name))

const isChosen = (label: Element): boolean => label.classList.contains('is-chosen')

/**
 * Strict comparisons: a label that ends at 100 and one that begins at 100 only touch, and both
 * stay readable.
 */
const overlap = (one: DOMRect, other: DOMRect): boolean =>
  one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom

async function start() {
  const { Geolocation, Map, Marker, Overlay, Point } = await loadBaidu()

  let isTidying = false
  /** Of labels that would cover one another, the first is read: the chosen one, else the one that was added earlier. */
  function tidy() {
    if (isTidying) return
    isTidying = true
    // Each label's `draw` calls this, so the flag joins many calls into one pass, made after their
    // new positions are set.
    requestAnimationFrame(() => {
      isTidying = false
      const all = [...document.querySelectorAll('.label')]
      const labels = [...all.filter(isChosen), ...all.filter((label) => !isChosen(label))]
      // All places are measured before a class changes, so the browser needn't lay the page out
      // again for each label.
      const places = labels.map((label) => label.getBoundingClientRect())
      const read: DOMRect[] = []
      for (const [at, place] of places.entries()) {
        // Only readable labels count. With spans 0–50, 40–90 and 80–130 in one row, the second is
        // covered and the third is read, though it overlaps the second.
        const isCovered = read.some((other) => overlap(other, place))
        labels[at]!.classList.toggle('is-covered', isCovered)
        if (!isCovered) read.push(place)
      }
    })
  }

  /** Stays above its place while the map moves. */
  class Label extends Overlay {
    element = document.createElement('div')
    map?: BaiduMap

    constructor(
      readonly point: LngLat,
      id: string,
      { content = '', color, bgColor, fontSize, padding, borderRadius, textAlign }: Callout,
    ) {
      super()
      const { element } = this
      Object.assign(element, { id, className: 'label', textContent: content })
      // A missing size gives `undefinedpx`, which the browser ignores as invalid, so the style
      // sheet's value holds.
      Object.assign(element.style, {
        color,
        background: bgColor,
        textAlign,
        fontSize: `${fontSize}px`,
        padding: `${padding}px`,
        borderRadius: `${borderRadius}px`,
      })
    }

    initialize(map: BaiduMap): HTMLElement {
      this.map = map
      map.getPanes().labelPane.append(this.element)
      return this.element
    }

    draw(): void {
      const { x, y } = this.map!.pointToOverlayPixel(this.point)
      Object.assign(this.element.style, { left: `${x}px`, top: `${y}px` })
      tidy()
    }
  }

  const center = new Point(numberOf('longitude'), numberOf('latitude'))
  const scale = numberOf('scale')
  const map = new Map('map')
  map.centerAndZoom(center, scale)
  map.enableScrollWheelZoom(true)

  function choose(label: HTMLElement) {
    document.querySelector('.is-chosen')?.classList.remove('is-chosen')
    // The id comes from the element and is therefore text: a marker sent with 7 is reported as
    // "7".
    tellApp({ action: 'clickMark', detail: { markerId: label.id } })
    label.classList.add('is-chosen')
    tidy()
  }

  function mark({ id, latitude, longitude, callout }: Marker) {
    const point = new Point(longitude, latitude)
    const marker = new Marker(point)
    map.addOverlay(marker)
    // Without text there is only the pin, and a click on it tells nothing.
    if (!callout?.content) return
    const label = new Label(point, String(id), callout)
    for (const part of [marker, label.element]) part.addEventListener('click', () => choose(label.element))
    map.addOverlay(label)
  }

  // Stays undefined until a position is found; until then `getCurrentPosition` does nothing.
  let here: LngLat | undefined
  if (query.get('showLocation') === 'true') {
    const geolocation = new Geolocation()
    geolocation.getCurrentPosition(
      (result) => {
        if (geolocation.getStatus() !== 0 || !result) return
        here = result.point
        map.addOverlay(new Marker(here))
        const look = { color: '#000', bgColor: '#fff', fontSize: 12, borderRadius: 5, padding: 8 }
        map.addOverlay(new Label(here, 'curPostion', { ...look, content: '当前位置', textAlign: 'center' }))
        map.centerAndZoom(center, scale)
      },
      { enableHighAccuracy: true },
    )
  }

  const actions: Record<string, (data: string) => void> = {
    // `data` is JSON text within the JSON message, hence the second parse.
    mark: (data) => (JSON.parse(data) as Marker[]).forEach(mark),
    gotoCenter: () => map.centerAndZoom(center, scale),
    getCurrentPosition: () => here && map.centerAndZoom(here, scale),
  }
  addEventListener('message', ({ source, data }) => {
    if (source !== parent) return
    try {
      const { action, data: detail } = JSON.parse(data)
      // `Object.hasOwn` keeps inherited names such as `toString` from being called as actions.
      if (Object.hasOwn(actions, action)) actions[action]!(detail)
    } catch {
      // No text of ours.
    }
  })
  tellApp({ action: 'ready' })
}

start().catch(() => tellApp({ action: 'unavailable' }))
