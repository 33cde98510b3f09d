/*
 * Shows the kinds of things that can be added, as tiles in a side column or as a grid to tap. A
 * column tile leads two ways: a press reports its kind through `onPick`, while a drag carries an
 * id made from that kind, which the code handling the drop turns back with `kindOfTile`. Grid
 * tiles only report presses. Both draw their icon through `KindIcon`.
 */
import { useDraggable } from '@dnd-kit/core'
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { InfoTip } from '../info-tip'
import { mergeClasses } from '../merge-classes'
import { TONES, type Tone } from '../tones'

export interface PaletteKind {
  /**
   * Serves as React key and, in the column, as drag id, so no two tiles of a palette may share
   * one.
   */
  kind: string
  label: string
  hint: string
  icon: LucideIcon
  tone: Tone
  /** classes of a look of its own, in place of the tone */
  look?: string | undefined
  /** says before the label what a press does, for screen readers */
  adds?: string
}

interface PaletteProps {
  title: string
  tip: string
  /** what a tap adds to */
  sub?: ReactNode
  tour?: string
  /**
   * A titled group is keyed by its title, so titles must differ; an untitled one is keyed by its
   * place.
   */
  groups: { title?: string; hint?: string; kinds: PaletteKind[] }[]
  /**
   * Gets the bare kind, such as `task`, not the drag id `new:task`.
   */
  onPick(kind: string): void
  /** what else can be added */
  children?: ReactNode
}

const tileId = (kind: string) => `new:${kind}`
/**
 * Undoes `tileId`: `new:task` gives `task`. An id without the prefix, or with nothing after it,
 * gives undefined, which tells a new tile from whatever else is dragged.
 */
export const kindOfTile = (id: unknown) => /^new:(.+)$/.exec(String(id))?.[1]

/** What can be added, to drag or to tap; there only where a computer's screen has room for it. */
export const Palette = ({ title, tip, sub, tour, groups, onPick, children }: PaletteProps) => (
  <aside data-tour={tour} className="sticky top-0 grid w-60 shrink-0 gap-3 max-lg:hidden">
    <div>
      <h2 className="flex items-center gap-1 font-semibold text-sm">
        {title}
        <InfoTip label={`About “${title}”`}>{tip}</InfoTip>
      </h2>
      {sub && <p className="truncate text-compact text-muted">{sub}</p>}
    </div>
    {groups.map((group, at) => (
      <div key={group.title ?? at} className="grid gap-1">
        {group.title && <h3 className="text-compact text-muted">{group.title}</h3>}
        {group.hint && <p className="-mt-1 text-faint text-xs">{group.hint}</p>}
        {group.kinds.map(kind => (
          <PaletteTile key={kind.kind} {...kind} onPick={() => onPick(kind.kind)} />
        ))}
      </div>
    ))}
    {children}
  </aside>
)

/**
 * What is left in `look` is icon, tone and the optional own look, just what `KindIcon` takes.
 * Without `adds` a screen reader hears “Add” here, while `KindGrid` says nothing extra.
 */
function PaletteTile({ kind, label, hint, adds = 'Add', onPick, ...look }: PaletteKind & { onPick(): void }) {
  const { setNodeRef, attributes, listeners, isDragging } = useDraggable({ id: tileId(kind) })
  // Enter adds it, in place of picking it up
  const { onKeyDown: _lift, ...pointer } = listeners ?? {}
  return (
    <button
      ref={setNodeRef}
      type="button"
      title={`${label}: ${hint}`}
      {...attributes}
      {...pointer}
      onClick={onPick}
      className={mergeClasses(
        'flex items-center gap-3 rounded-md p-2 text-left transition-colors hover:bg-hover',
        isDragging && 'opacity-40',
      )}
    >
      <KindIcon {...look} />
      <span className="min-w-0">
        <span className="block font-medium text-compact">
          <span className="sr-only">{adds} </span>
          {label}
        </span>
        <span className="block truncate text-muted text-xs">{hint}</span>
      </span>
    </button>
  )
}

/**
 * An own `look` replaces the tone's classes and is not merged with them.
 */
export const KindIcon = ({ icon: Icon, tone, look }: Pick<PaletteKind, 'icon' | 'tone' | 'look'>) => (
  <span
    aria-hidden="true"
    className={mergeClasses('grid size-8 shrink-0 place-items-center rounded-md', look ?? TONES[tone])}
  >
    <Icon className="size-4" />
  </span>
)

/** The same to tap, in a sheet on smaller screens. */
export const KindGrid = ({ kinds, onPick }: { kinds: PaletteKind[]; onPick(kind: string): void }) => (
  <ul className="grid grid-cols-2 gap-2 sm:grid-cols-3">
    {kinds.map(({ kind, label, hint, adds, ...look }) => (
      <li key={kind}>
        <button
          type="button"
          onClick={() => onPick(kind)}
          className="flex h-full w-full flex-col gap-2 rounded-lg border border-line bg-card p-3 text-left transition-colors hover:bg-hover"
        >
          <KindIcon {...look} />
          <span>
            <span className="block font-medium text-sm">
              {adds && <span className="sr-only">{adds} </span>}
              {label}
            </span>
            <span className="block text-muted text-xs">{hint}</span>
          </span>
        </button>
      </li>
    ))}
  </ul>
)
