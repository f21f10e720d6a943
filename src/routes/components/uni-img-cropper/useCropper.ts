import { type Ref, computed, onScopeDispose, ref, shallowRef } from 'vue'
import { displayAddress, exportCanvas, loadPicture, openCanvas, releaseFiles } from '@/host'
import { type Fingers, followFingers } from '@/common/photoEditor/fingers'
import type { Point } from '@/common/photoEditor/geometry'
import { type Placement, placementsOf } from './placement'

const middle = ([one, other]: Fingers): Point => ({ x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 })
const distance = ([one, other]: Fingers) => Math.hypot(other.x - one.x, other.y - one.y)

/** A picture that fingers move and zoom under a square in the middle of the area. */
export function useCropper(area: Readonly<Ref<HTMLElement | null>>, side: number) {
  const picture = shallowRef<{ path: string; image: HTMLImageElement; ways: ReturnType<typeof placementsOf> }>()
  const placement = ref<Placement>({ x: 0, y: 0, scale: 1 })

  const letGo = () => picture.value && releaseFiles(picture.value.path)
  onScopeDispose(letGo)

  async function load(path: string): Promise<void> {
    const image = await loadPicture(path)
    letGo()
    const { clientWidth: width, clientHeight: height } = area.value!
    const ways = placementsOf({ width: image.naturalWidth, height: image.naturalHeight }, { width, height }, side)
    placement.value = ways.start
    picture.value = { path, image, ways }
  }

  let last: Point = { x: 0, y: 0 }
  function move(to: Point): void {
    if (picture.value)
      placement.value = picture.value.ways.moved(placement.value, { x: to.x - last.x, y: to.y - last.y })
    last = to
  }

  const fingers = followFingers({
    press: (point) => (last = point),
    move,
    release: () => undefined,
    drop: () => undefined,
    canPinch: () => true,
    pinch(_start, before, now) {
      last = middle(before)
      move(middle(now))
      const { clientWidth, clientHeight } = area.value!
      const at = { x: last.x - (clientWidth - side) / 2, y: last.y - (clientHeight - side) / 2 }
      if (picture.value)
        placement.value = picture.value.ways.zoomed(placement.value, distance(now) / distance(before), at)
    },
    endPinch: () => undefined,
  })

  /** Writes what lies under the square to a local file. */
  function crop(canvas: HTMLCanvasElement, size: number, type: 'png' | 'jpg'): Promise<string> {
    const { x, y, scale } = placement.value
    const cut = side / scale
    openCanvas(canvas, size, size, 1).drawImage(
      picture.value!.image,
      ...([-x / scale, -y / scale, cut, cut] as const),
      ...([0, 0, size, size] as const),
    )
    return exportCanvas(canvas, { type, name: 'avatar' })
  }

  const shown = computed(() => {
    if (!picture.value) return undefined
    const { path, image } = picture.value
    const { x, y, scale } = placement.value
    return {
      src: displayAddress(path),
      style: {
        width: `${image.naturalWidth * scale}px`,
        height: `${image.naturalHeight * scale}px`,
        transform: `translate(${x}px, ${y}px)`,
      },
    }
  })

  return { shown, fingers, load, crop }
}
