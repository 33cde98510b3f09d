import {
  type ComponentType,
  createContext,
  type FormEvent,
  useContext,
  useEffect,
  useEffectEvent,
  useInsertionEffect,
  useRef,
  useState,
} from 'react'
import { openLayer } from './history-layers'
import { heldFocus } from './watch-focus'

/** Holds a layer while `open`, so that Back closes the caller instead of leaving the page. */
export function useBackLayer(open: boolean, close: () => void, isDirty = () => false) {
  const onClose = useEffectEvent(close)
  const askDirty = useEffectEvent(isDirty)
  useEffect(() => {
    if (open) return openLayer({ close: () => onClose(), isDirty: () => askDirty() })
  }, [open])
}

/** What the parts inside an overlay know of it. */
interface LayerHandle {
  dirty: { current: boolean }
  /** what had focus when it opened */
  opener: { current: Element | null }
  close(): void
}

const LayerContext = createContext<LayerHandle | undefined>(undefined)
export const useLayerHandle = () => useContext(LayerContext)

/** For the input events of a panel: typing makes it one that Back doesn't close without asking. */
export function useDirtyMarker() {
  const handle = useLayerHandle()
  return ({ currentTarget, target }: FormEvent) => {
    // a dialog opened from this panel isn't in it, but its events come by
    const isOwn = target instanceof Node && currentTarget.contains(target)
    if (handle && isOwn && isTextEntry(target)) handle.dirty.current = true
  }
}

/** For a panel that stays open once something in it is saved: closing it then loses nothing. */
export function useTypingSaved() {
  const handle = useLayerHandle()
  return () => {
    if (handle) handle.dirty.current = false
  }
}

/** For a panel that knows itself whether closing it loses anything; its dialog has no `guard` then. */
export function useDirty(isDirty: boolean) {
  const handle = useLayerHandle()
  useEffect(() => {
    if (handle) handle.dirty.current = isDirty
  }, [handle, isDirty])
}

const TYPED = ['text', 'email', 'tel', 'url', 'number', 'password']

export function isTextEntry(target: EventTarget) {
  // what is looked for in a list is nothing to keep
  if (target instanceof HTMLInputElement)
    return TYPED.includes(target.type) && target.getAttribute('role') !== 'combobox'
  return target instanceof HTMLTextAreaElement || (target instanceof HTMLElement && target.isContentEditable)
}

interface RootProps {
  open?: boolean
  defaultOpen?: boolean
  onOpenChange?(open: boolean): void
}

/** A root of an overlay whose open state is also a step of history; with `touchOnly`, only for fingers. */
export function withBackLayer<Props extends RootProps>(
  Root: ComponentType<Props>,
  { name, touchOnly = false }: { name: string; touchOnly?: boolean },
) {
  function LayeredRoot({ open, defaultOpen = false, onOpenChange, ...rest }: Props) {
    const [ownOpen, setOwnOpen] = useState(defaultOpen)
    const [usesLayer] = useState(() => !touchOnly || matchMedia('(pointer: coarse)').matches)
    const dirty = useRef(false)
    const opener = useRef<Element>(null)
    const isOpen = open ?? ownOpen

    // before layout effects, in which a field of the panel may already take the focus
    useInsertionEffect(() => {
      if (!isOpen) return
      dirty.current = false
      opener.current = lastingFocus()
      return () => handOn(opener.current)
    }, [isOpen])

    const change = (next: boolean) => {
      setOwnOpen(next)
      onOpenChange?.(next)
    }
    const latest = useRef(change)
    useEffect(() => {
      latest.current = change
    })
    const [handle] = useState<LayerHandle>(() => ({ dirty, opener, close: () => latest.current(false) }))
    useBackLayer(
      usesLayer && isOpen,
      () => change(false),
      () => dirty.current,
    )

    return (
      <LayerContext value={handle}>
        <Root {...(rest as unknown as Props)} open={isOpen} onOpenChange={change} />
      </LayerContext>
    )
  }
  LayeredRoot.displayName = name
  return LayeredRoot
}

let handedOn: Element | null = null

/** A panel may give way to the next one, as from a list to the form for what was picked: both have one opener. */
function handOn(opener: Element | null) {
  handedOn = opener
  queueMicrotask(() => {
    handedOn = null
  })
}

/** What has focus now; in a menu, which closes before what it opens, the control that opened the menu. */
function lastingFocus() {
  let focused = document.activeElement
  if (focused === document.body) focused = handedOn ?? heldFocus() ?? focused
  for (let menu = menuOf(focused); menu; menu = menuOf(focused))
    focused = document.getElementById(menu.getAttribute('aria-labelledby') ?? '')
  return focused
}

const menuOf = (element: Element | null) => element?.closest('[role=menu]')
