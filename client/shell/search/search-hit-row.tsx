/*
 * Draws one record as an icon, a title with its key and a second line. The icon and its colour
 * come from the page the record belongs to, the colour of the second line from the hit's own tone.
 * Given onRemove, the row also has a button that keeps its clicks and keys to itself.
 */
import { FileText, X } from 'lucide-react'
import type { SearchHit } from '../../../model/shell/search'
import { mergeClasses } from '../../ui/merge-classes'
import { TONES } from '../../ui/tones'
import { navigation } from '../app/registry'

interface SearchHitRowProps {
  hit: SearchHit
  onRemove?(): void
}

/** A record that was found, now or before. */
export function SearchHitRow({
  hit: { key, title, sub, page, tone = 'neutral' },
  onRemove,
}: SearchHitRowProps) {
  // A page that isn't registered, or that says nothing about how its records look, falls back to
  // PLAIN instead of breaking the row.
  const { icon: Icon, tone: color } = navigation.subpages.get(page)?.found ?? PLAIN
  return (
    <>
      <span className={mergeClasses('grid size-8 shrink-0 place-items-center rounded-md', TONES[color])}>
        <Icon className="size-4! text-inherit!" aria-hidden="true" />
      </span>
      <span className="min-w-0 grow leading-tight">
        <span className="flex items-baseline gap-2">
          <span className="truncate">{title}</span>
          {key && <span className="num shrink-0 text-faint text-xs">{key}</span>}
        </span>
        {sub && <span className={mergeClasses('block truncate text-xs', SUB_COLORS[tone])}>{sub}</span>}
      </span>
      {onRemove && (
        <button
          type="button"
          aria-label={`Remove ${title} from recent`}
          onClick={event => {
            // Otherwise the click would go on to the row around it and open the record that is
            // being removed.
            event.stopPropagation()
            onRemove()
          }}
          // the list around it would open the record at Enter
          onKeyDown={event => event.stopPropagation()}
          className="hit grid size-7 shrink-0 place-items-center rounded-full hover:bg-line"
        >
          <X className="size-4!" aria-hidden="true" />
        </button>
      )}
    </>
  )
}

/**
 * With as const the tone stays the literal word and not any string, so it can pick from TONES.
 */
const PLAIN = { icon: FileText, tone: 'neutral' } as const

/**
 * The type asks for each tone a hit can have, so a new one won't compile until it has a colour
 * here. The class names are written out whole because Tailwind finds them by reading the source
 * text.
 */
const SUB_COLORS: Record<NonNullable<SearchHit['tone']>, string> = {
  good: 'text-good',
  warn: 'text-warn',
  bad: 'text-bad',
  info: 'text-info',
  neutral: 'text-muted',
}
