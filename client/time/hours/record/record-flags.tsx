/*
 * Lists a person's flags, folded to a few at first, and lets a permitted user warn about one of
 * them. Each flag is drawn by FlagLine, which becomes a button only when it receives an onWarn.
 * Pressing it stores the flag in warned, and that in turn mounts the dialog for it.
 */
import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import type { HoursFlag, PersonRecord } from '../../../../model/time/hours'
import { mergeClasses } from '../../../ui/merge-classes'
import { useFoldedList } from '../../../ui/use-folded-list'
import { FlagWarningDialog } from '../../warnings/warn-button'
import { levelWords } from '../flagged-people'

/**
 * Limits the folded list only; the number in the heading counts all flags, so nine flags read 9
 * with the list still folded.
 */
const MOST_SHOWN = 4

/** What went past the policy; whoever may warn the person does so by pressing a line. */
export function RecordFlags({ record: { flags, person, canWarn } }: { record: PersonRecord }) {
  const { shown, link } = useFoldedList(flags, MOST_SHOWN)
  // The dialog exists only while this is set, so closing it discards its state and the next flag
  // starts afresh.
  const [warned, setWarned] = useState<HoursFlag>()
  if (!flags.length) return null
  return (
    <section>
      <h3 className="mb-2 font-semibold text-sm">
        Flags in the last 12 months <span className="num font-normal text-muted">{flags.length}</span>
      </h3>
      <ul className="num divide-y divide-line border-line border-y text-sm">
        {shown.map(flag => (
          <li key={flag.key}>
            <FlagLine flag={flag} onWarn={canWarn && flag.canWarn ? () => setWarned(flag) : undefined} />
          </li>
        ))}
      </ul>
      {link && <p className="mt-2 text-sm">{link}</p>}
      {warned && (
        <FlagWarningDialog open person={person} flag={warned} onClose={() => setWarned(undefined)} />
      )}
    </section>
  )
}

interface FlagLineProps {
  flag: HoursFlag
  /**
   * Given only when both the record and the flag allow a warning; undefined makes the line plain
   * text.
   */
  onWarn: (() => void) | undefined
}

function FlagLine({ flag: { text, level }, onWarn }: FlagLineProps) {
  const tone = level === 'serious' ? 'text-bad' : 'text-warn'
  // The capital letter matters: JSX would read a lowercase name as a literal tag. Without onWarn
  // the spread adds nothing, so the div gets no button attributes.
  const Pressable = onWarn ? 'button' : 'div'
  return (
    <Pressable
      {...(onWarn && { type: 'button', onClick: onWarn, 'aria-label': `${text}. Send a warning about this` })}
      className={mergeClasses(
        'no-hit flex w-full gap-3 py-2.5 text-left',
        onWarn && 'transition-colors hover:bg-hover',
      )}
    >
      <span
        aria-hidden="true"
        className={mergeClasses('mt-1.5 size-2 shrink-0 rounded-full bg-current', tone)}
      />
      <span className="grow">
        {text}
        <span className={mergeClasses('block text-compact', tone)}>{levelWords(level === 'serious')}</span>
      </span>
      {onWarn && (
        <span className="flex items-center gap-1.5 self-center pr-2 text-compact text-muted">
          <TriangleAlert aria-hidden="true" className="size-4" />
          <span className="max-sm:hidden">Warn</span>
        </span>
      )}
    </Pressable>
  )
}
