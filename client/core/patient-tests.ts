import { cleanup, configure } from '@testing-library/react'
import { afterAll, afterEach } from 'vitest'

// What is waited for comes later on a busy machine.
configure({ asyncUtilTimeout: 10_000 })

// Nothing is laid out here that could scroll or be measured.
Element.prototype.scrollIntoView = () => {}
Range.prototype.getClientRects = () => [] as unknown as DOMRectList
Range.prototype.getBoundingClientRect = () => ({}) as DOMRect
document.elementFromPoint = () => null

afterEach(cleanup)

// A timer that outlives its file wakes up in a page that is gone, and fails whatever runs then.
const timers: ReturnType<typeof setTimeout>[] = []
const noted = <Start extends typeof setTimeout | typeof setInterval>(start: Start) =>
  new Proxy(start, {
    apply(target, self, args) {
      const timer = Reflect.apply(target, self, args)
      timers.push(timer)
      return timer
    },
  })
Object.assign(globalThis, { setTimeout: noted(setTimeout), setInterval: noted(setInterval) })
afterAll(() => {
  for (const timer of timers) clearTimeout(timer)
})
