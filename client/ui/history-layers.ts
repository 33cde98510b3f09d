import { askDiscard } from './ask'

/**
 * Overlays as steps of the browser's history: Back closes the top one before it leaves the page. This module hears
 * history steps before the shell's router, and keeps from it those that only closed overlays.
 */
interface HistoryLayer {
  id: number
  close(): void
  isDirty(): boolean
  /** the address its entry was pushed at */
  at: string
}

/** The navigation that the shell offers to those outside it. */
export const shellNav = { page: () => 'home', home: () => {} }

const PATIENCE = 800

let layers: HistoryLayer[] = []
let lastId = 0
let ownSteps = 0
let overtaken = false
let patience: ReturnType<typeof setTimeout> | undefined
const queue: (() => void)[] = []
let asking = false
let pageWrite: (() => void) | undefined

export const anyLayerOpen = () => layers.length > 0

/** Somebody typed something into an overlay that would go with it. */
export const anyLayerDirty = () => layers.some(layer => layer.isDirty())

/** Opens a layer; the answer closes it again. */
export function openLayer(owner: Pick<HistoryLayer, 'close' | 'isDirty'>) {
  // an entry that outlived a reload still names a layer of the page before it
  lastId = Math.max(lastId, layerOf(history.state) ?? 0) + 1
  const layer: HistoryLayer = { ...owner, id: lastId, at: '' }
  layers.push(layer)
  enqueue(() => {
    if (layers.includes(layer)) pushEntry(layer)
  })
  return () => removeLayer(layer)
}

/** How the shell writes a page change: a page opened from inside an overlay takes the place of its entry. */
export function navHistoryMode(): 'replace' | 'push' {
  layers = []
  overtaken = ownSteps > 0
  return layerOf(history.state) ? 'replace' : 'push'
}

/** Runs `navigate` once history stands on the page itself again. */
export function closeLayersThen(navigate: () => void) {
  layers = []
  queue.push(dropStaleEntries, navigate)
  runQueue()
}

/** Changes the page's own entry, where need be once overlays have closed: what stands in theirs goes with them. */
export function writePageEntry(write: () => void) {
  pageWrite = write
  finishPageWrite()
}

function finishPageWrite() {
  if (ownSteps || layers.length || layerOf(history.state)) return
  pageWrite?.()
  pageWrite = undefined
}

addEventListener('popstate', onHistoryStep, { capture: true })
// a reload would lose it as well, and there the browser asks
addEventListener('beforeunload', event => anyLayerDirty() && event.preventDefault())

function onHistoryStep(event: PopStateEvent) {
  const keepToOurselves = () => event.stopImmediatePropagation()
  if (ownSteps) {
    keepToOurselves()
    ownSteps--
    if (!ownSteps) clearTimeout(patience)
    // a page written while we were on our way back lies ahead of us now
    if (overtaken) step(1)
    runQueue()
    return
  }
  const top = layers.at(-1)
  if (!top) return
  const reached = layerOf(event.state)
  if (reached === top.id) return keepToOurselves()

  const position = layers.findIndex(layer => layer.id === reached)
  const samePage = location.href === layers[0]?.at
  if (position === layers.length - 2 && samePage && !asking && top.isDirty()) {
    keepToOurselves()
    pushEntry(top)
    void askBeforeClosing(top)
    return
  }
  const closing = layers.splice(position + 1).reverse()
  for (const layer of closing) closeQuietly(layer)
  if (samePage) {
    keepToOurselves()
    // a menu that gave way to this overlay has left its entry beneath
    enqueue(dropStaleEntries)
  }
}

async function askBeforeClosing(layer: HistoryLayer) {
  asking = true
  const discard = await askDiscard()
  asking = false
  if (!discard || !layers.includes(layer)) return
  removeLayer(layer)
  closeQuietly(layer)
}

function removeLayer(layer: HistoryLayer) {
  if (!layers.includes(layer)) return
  layers = layers.filter(other => other !== layer)
  enqueue(dropStaleEntries)
}

function pushEntry(layer: HistoryLayer) {
  layer.at = location.href
  try {
    history.pushState({ ...history.state, layer: layer.id }, '')
  } catch {
    // the overlay works without an entry of its own; Back then goes to the one beneath
  }
}

/** Steps back over entries whose layer is no longer open, one after the other. */
function dropStaleEntries() {
  const current = layerOf(history.state)
  if (!current || layers.some(layer => layer.id === current)) return
  queue.unshift(dropStaleEntries)
  step(-1)
}

function step(by: 1 | -1) {
  overtaken = false
  ownSteps++
  clearTimeout(patience)
  patience = setTimeout(() => {
    ownSteps = 0
    runQueue()
  }, PATIENCE)
  history.go(by)
}

function enqueue(step: () => void) {
  queue.push(step)
  runQueue()
}

/** History answers later than it's asked: nothing is written while a step of ours is still on its way. */
function runQueue() {
  while (!ownSteps && queue.length) queue.shift()?.()
  finishPageWrite()
}

function closeQuietly(layer: HistoryLayer) {
  try {
    layer.close()
  } catch {
    // the others still close
  }
}

const layerOf = (state: unknown) => (state as { layer?: number } | null)?.layer
