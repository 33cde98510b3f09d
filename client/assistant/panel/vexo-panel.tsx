/*
 * Puts the conversation, the message box and their header into one of two frames: a column beside
 * the page on a desktop, or a sheet over it elsewhere. Both show the same content and follow the
 * open state in vexo. The column tells the rest of the page how wide it is, and the sheet follows
 * the part of the screen that a keyboard leaves free.
 */
import './panel.css'
import { type ComponentProps, type ReactNode, useLayoutEffect } from 'react'
import { useVexo } from '../../core/vexo'
import { useTypingSaved } from '../../ui/back-layer'
import { focusPanel } from '../../ui/panel-parts'
import { Sheet, SheetContent, SheetTitle } from '../../ui/sheet'
import { useFocusHeir } from '../../ui/use-focus-heir'
import { useIsDesktop } from '../../ui/use-media'
import { ConversationView } from '../conversation/conversation-view'
import { PanelHeader } from './panel-header'
import { PanelResizeHandle } from './panel-resize-handle'
import { PanelWidth, usePanelWidth } from './panel-width'
import { RunStatusLine } from './run-status-line'
import { useKeyboardViewport } from './use-keyboard-viewport'
import { VexoComposer } from './vexo-composer'

/**
 * Without onSettings the header gets no handler either, as openSettings is passed on just when
 * there is something to open.
 */
interface VexoPanelProps extends ComponentProps<typeof ConversationView> {
  onSettings?: (() => void) | undefined
}

/** Where people talk to the assistant: beside the page, or over it where there is no room for both. */
export function VexoPanel({ onShow, onSettings }: VexoPanelProps) {
  const vexo = useVexo()
  const isBeside = useIsDesktop()
  if (!vexo) return null
  const { open, setOpen } = vexo
  const openSettings = () => {
    // Over the page the panel would cover the settings, so it closes first; beside the page both
    // have room.
    if (!isBeside) setOpen(false)
    onSettings?.()
  }

  const content = (
    <div data-vexo-panel="" className="flex h-full min-h-0 flex-col">
      <PanelHeader onSettings={onSettings && openSettings} />
      <ConversationView onShow={onShow} />
      <VexoComposer />
      <RunStatusLine />
    </div>
  )
  // The column is unmounted when closed, which also gives its room back. The sheet stays mounted
  // and is told through open.
  if (isBeside) return open && <PanelColumn>{content}</PanelColumn>
  return (
    <Sheet open={open} onOpenChange={setOpen}>
      <PanelOverPage open={open}>{content}</PanelOverPage>
    </Sheet>
  )
}

function PanelColumn({ children }: { children: ReactNode }) {
  // One width serves the column's style, the room beside the page and, through PanelWidth, the
  // handle that changes it.
  const width = usePanelWidth()
  useRoomBesidePage(width.w)
  return (
    <PanelWidth value={width}>
      <aside
        ref={useFocusHeir()}
        aria-label="Vexo"
        data-beside-page=""
        data-dragging={width.dragging || undefined}
        style={{ width: width.w }}
        className="vexo-column relative shrink-0 border-line border-l bg-background pb-(--sa-bottom)"
      >
        <PanelResizeHandle />
        {children}
      </aside>
    </PanelWidth>
  )
}

/** Cards in the corner of the page keep clear of the panel. */
function useRoomBesidePage(width: number) {
  // A layout effect runs before the browser paints, so cards don't show in their old place first.
  // The cleanup runs on each change of width as well, just before the new value is set.
  useLayoutEffect(() => {
    const { style } = document.documentElement
    style.setProperty('--beside-page', `${width}px`)
    return () => void style.removeProperty('--beside-page')
  }, [width])
}

function PanelOverPage({ open, children }: { open: boolean; children: ReactNode }) {
  // Undefined means that the sheet keeps its own place. Otherwise the top and height count, and
  // the bottom is released so that it doesn't work against them.
  const visible = useKeyboardViewport(open)
  return (
    <SheetContent
      halo={false}
      closes={false}
      aria-describedby={undefined}
      onOpenAutoFocus={focusPanel}
      // what is typed stays in the message box
      onInput={useTypingSaved()}
      style={visible && { ...visible, bottom: 'auto', borderBottomWidth: 0 }}
      className="gap-0 overflow-hidden bg-background p-0 sm:w-full sm:max-w-[440px]"
    >
      <SheetTitle className="sr-only">Vexo</SheetTitle>
      {children}
    </SheetContent>
  )
}
