/*
 * Puts the names together from the mark, the letters and a small badge that both versions share.
 * Nothing here keeps state; the looks come from classes.
 */
import './brand.css'
import { mergeClasses } from '../merge-classes'
import { BrandMark } from './brand-mark'
import { MakerWordmark } from './maker-marks'

/** The head of the screens that stand alone. */
export function BrandLockup() {
  return (
    <span className="vkx-brand inline-flex items-center gap-2">
      <BrandMark gradient className="vkx-brand-mark shrink-0" />
      <MakerWordmark height={14} className="text-logo" />
      <KxBadge />
    </span>
  )
}

/** The product's name, for the top bar and the menu. */
export function BrandWordmark({ className }: { className?: string }) {
  // JSX drops the line break between the two parts, so the explicit space keeps name and badge
  // apart when read or copied as text.
  return (
    <span className={mergeClasses('inline-flex items-center gap-1.5', className)}>
      <span className="font-semibold text-[17px] text-foreground leading-none tracking-[-0.02em]">Vexo</span>{' '}
      <KxBadge />
    </span>
  )
}

function KxBadge() {
  return (
    <span className="rounded-sm bg-violet-soft px-1.5 font-bold text-2xs text-violet-ink leading-5 tracking-[0.025em]">
      KX
    </span>
  )
}
