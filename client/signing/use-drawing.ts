import { type PointerEvent, useRef, useState } from 'react'
import { toast } from 'sonner'
import { contextOf, cropToInk } from './extract-ink'
import { INK, inkBox } from './ink'

const SHARPEST = 3

interface StrokePoint {
  x: number
  y: number
  at: number
  width: number
}

/** What is drawn on a canvas, until it's done and becomes a picture; a live one does so with each stroke. */
export function useDrawing(onDone: (picture: string) => void, isLive = false) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const last = useRef<StrokePoint>(undefined)
  const [isDrawn, setDrawn] = useState(false)

  const begin = (event: PointerEvent<HTMLCanvasElement>) => {
    if (!event.isPrimary || event.button !== 0) return
    event.currentTarget.setPointerCapture(event.pointerId)
    if (!isDrawn) fitToScreen(event.currentTarget)
    last.current = { ...pointOf(event.nativeEvent), width: 2.6 }
  }
  const move = ({ currentTarget, nativeEvent, isPrimary }: PointerEvent<HTMLCanvasElement>) => {
    if (!last.current || !isPrimary) return
    // a quick hand moves on several times between two pictures of the screen
    const moves = nativeEvent.getCoalescedEvents?.() ?? []
    for (const each of moves.length ? moves : [nativeEvent])
      last.current = drawTo(currentTarget, last.current, pointOf(each))
    setDrawn(true)
  }
  const end = () => {
    last.current = undefined
    if (isLive) take()
  }
  const clear = () => {
    if (canvas.current) fitToScreen(canvas.current)
    setDrawn(false)
    if (isLive) onDone('')
  }
  const take = () => {
    const drawn = canvas.current
    const ink = drawn && inkOn(drawn)
    if (ink) onDone(cropToInk(drawn, ink))
    return Boolean(ink)
  }
  const finish = () => {
    if (!take()) toast.error('Sign in the box first.')
  }
  return {
    canvas,
    isDrawn,
    clear,
    finish,
    drawing: { onPointerDown: begin, onPointerMove: move, onPointerUp: end, onPointerCancel: end },
  }
}

/** As many pixels as the screen has there; what was drawn goes. */
function fitToScreen(canvas: HTMLCanvasElement) {
  const ratio = Math.min(devicePixelRatio, SHARPEST)
  canvas.width = Math.round(canvas.clientWidth * ratio)
  canvas.height = Math.round(canvas.clientHeight * ratio)
}

const pointOf = ({ clientX: x, clientY: y, timeStamp: at }: globalThis.PointerEvent) => ({ x, y, at })

/** The quicker the hand, the thinner the line. */
function drawTo(canvas: HTMLCanvasElement, from: StrokePoint, to: Omit<StrokePoint, 'width'>): StrokePoint {
  const speed = Math.hypot(to.x - from.x, to.y - from.y) / Math.max(1, to.at - from.at)
  const width = 0.7 * from.width + 0.3 * Math.min(3.4, Math.max(1.2, 3.6 - 1.4 * speed))
  const { left, top, width: shown, height } = canvas.getBoundingClientRect()
  const context = contextOf(canvas)
  context.setTransform(canvas.width / shown, 0, 0, canvas.height / height, 0, 0)
  context.strokeStyle = `rgb(${INK.red} ${INK.green} ${INK.blue})`
  context.lineCap = 'round'
  context.lineJoin = 'round'
  context.lineWidth = width
  context.beginPath()
  context.moveTo(from.x - left, from.y - top)
  context.lineTo(to.x - left, to.y - top)
  context.stroke()
  return { ...to, width }
}

function inkOn(canvas: HTMLCanvasElement) {
  const { data } = contextOf(canvas).getImageData(0, 0, canvas.width, canvas.height)
  return inkBox(data.length / 4, canvas.width, pixel => (data[pixel * 4 + 3] ?? 0) > 40)
}
