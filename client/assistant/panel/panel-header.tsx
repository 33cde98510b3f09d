/*
 * Draws the bar at the top of the assistant's panel. The conversation comes from useVexo and the
 * panel's width from the PanelWidth context; the buttons here call back into those or into
 * onSettings, and the bar keeps no state of its own.
 */
import { Maximize2, Minimize2, Settings, SquarePen, X } from 'lucide-react'
import { type ComponentProps, useContext } from 'react'
import { useVexo } from '../../core/vexo'
import { ICON_BUTTON } from '../../ui/toolbar'
import { VexoMark } from '../../ui/vexo-mark'
import { GENEROUS_WIDTH, PanelWidth, USUAL_WIDTH } from './panel-width'
import { PastConversations } from './past-conversations'

/**
 * Without onSettings there is no settings button; with it, the boot data must still allow it
 * through canSettings.
 */
export function PanelHeader({ onSettings }: { onSettings?: (() => void) | undefined }) {
  const vexo = useVexo()
  if (!vexo) return null
  // boot can be missing while vexo is there, so it is read with care below. running blocks a new
  // conversation until the current answer is done.
  const { boot, thread, running, newChat, setOpen } = vexo
  // the list knows a new name first
  const title = boot?.threads.find(({ id }) => id === thread)?.title || vexo.title
  // An empty name falls through to 'Vexo' in the heading, and the small line beneath is then left
  // out, so the name doesn't stand there twice.
  return (
    <header className="flex h-14 shrink-0 items-center gap-0.5 border-line border-b pr-2 pl-4">
      <VexoMark size={16} />
      <div className="mx-2 min-w-0 flex-1">
        <h2 className="truncate font-semibold text-sm" title={title}>
          {title || 'Vexo'}
        </h2>
        {title && <p className="text-2xs text-muted">Vexo</p>}
      </div>
      <HeaderButton label="New conversation" disabled={running} onClick={newChat}>
        <SquarePen />
      </HeaderButton>
      <PastConversations />
      <PanelWidthToggle />
      {onSettings && boot?.canSettings && (
        <HeaderButton label="Vexo settings" onClick={onSettings}>
          <Settings />
        </HeaderButton>
      )}
      <HeaderButton label="Close Vexo" onClick={() => setOpen(false)}>
        <X />
      </HeaderButton>
    </header>
  )
}

/** Less than this isn't worth a button. */
const WORTH = 40
/**
 * Above this width the toggle offers to narrow the panel instead of widening it.
 */
const FEELS_WIDE = 520

function PanelWidthToggle() {
  const width = useContext(PanelWidth)
  // No toggle without a width to set, nor where the panel could grow by only 40 or less beyond its
  // usual width.
  if (!width || width.max <= USUAL_WIDTH + WORTH) return null
  const { w, max, set } = width
  // Being at the maximum counts as wide too. With a max of 500, a panel at 500 is below 520 but
  // has no room to grow, so narrowing is what it offers.
  return w > FEELS_WIDE || w === max ? (
    <HeaderButton label="Make Vexo narrower" title="Narrower" onClick={() => set(USUAL_WIDTH)}>
      <Minimize2 />
    </HeaderButton>
  ) : (
    <HeaderButton
      label="Make Vexo wider"
      title="Wider (or drag its edge)"
      onClick={() => set(GENEROUS_WIDTH)}
    >
      <Maximize2 />
    </HeaderButton>
  )
}

/**
 * rest comes after title, so a caller's shorter tooltip such as 'Narrower' replaces the label
 * there while aria-label keeps the full text. className comes last, so the look stays the same for
 * each button.
 */
const HeaderButton = ({ label, ...rest }: { label: string } & ComponentProps<'button'>) => (
  <button type="button" aria-label={label} title={label} {...rest} className={ICON_BUTTON} />
)
