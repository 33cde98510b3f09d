/*
 * Draws an app's icon in a square of three possible sizes: the name is turned into a kind, and the
 * kind picks the picture and the tint.
 */
import { Aperture, Asterisk, BookOpen, Laptop, type LucideIcon, Orbit, Sparkle } from 'lucide-react'
import { appKind } from '../../model/ai-apps/ai-apps'
import { mergeClasses } from '../ui/merge-classes'

/**
 * Keyed by what appKind can return, so a new kind doesn't compile until it has a look. An empty
 * tint sets no inline style, and the icon keeps the theme's own foreground and surface; a filled
 * one colours the icon and, at 12%, its background.
 */
const LOOKS: Record<ReturnType<typeof appKind>, { icon: LucideIcon; tint: string }> = {
  claude: { icon: Asterisk, tint: '#d97757' },
  chatgpt: { icon: Aperture, tint: '' },
  gemini: { icon: Sparkle, tint: '#4285f4' },
  perplexity: { icon: BookOpen, tint: '#20808d' },
  grok: { icon: Orbit, tint: '' },
  local: { icon: Laptop, tint: '' },
}

const SIZES = {
  md: 'size-9 rounded-md [&_svg]:size-5',
  tile: 'size-10 rounded-md ring-1 ring-line [&_svg]:size-5',
  lg: 'size-12 rounded-lg ring-1 ring-line-strong [&_svg]:size-6',
}

/** An outside AI app by its name, in the colour it is known by. */
export function AppIcon({ app, size = 'md' }: { app: string; size?: keyof typeof SIZES }) {
  const { icon: Icon, tint } = LOOKS[appKind(app)]
  return (
    <span
      aria-hidden="true"
      className={mergeClasses('grid shrink-0 place-items-center bg-surface text-foreground', SIZES[size])}
      style={tint ? { color: tint, background: `color-mix(in oklab, ${tint} 12%, transparent)` } : undefined}
    >
      <Icon />
    </span>
  )
}
