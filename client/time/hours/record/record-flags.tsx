import { useState } from 'react'
import type { HoursFlag } from '../../../../model/time/hours'
import { LinkButton } from '../../../ui/form/link-button'
import { mergeClasses } from '../../../ui/merge-classes'
import { levelWords } from '../flagged-people'

const FLAGS_SHOWN = 4

export function RecordFlags({ flags }: { flags: HoursFlag[] }) {
  const [isWhole, setWhole] = useState(false)
  if (!flags.length) return null
  return (
    <section>
      <h3 className="mb-2 font-semibold text-sm">
        Flags in the last 12 months <span className="num font-normal text-muted">{flags.length}</span>
      </h3>
      <ul className="num divide-y divide-line border-line border-y text-sm">
        {flags.slice(0, isWhole ? undefined : FLAGS_SHOWN).map(({ key, text, level }) => {
          const tone = level === 'serious' ? 'text-bad' : 'text-warn'
          return (
            <li key={key} className="flex gap-3 py-2.5">
              <span
                aria-hidden="true"
                className={mergeClasses('mt-1.5 size-2 shrink-0 rounded-full bg-current', tone)}
              />
              <span>
                {text}
                <span className={mergeClasses('block text-compact', tone)}>
                  {levelWords(level === 'serious')}
                </span>
              </span>
            </li>
          )
        })}
      </ul>
      {flags.length > FLAGS_SHOWN && (
        <p className="mt-2 text-sm">
          <LinkButton onClick={() => setWhole(!isWhole)}>
            {isWhole ? 'Show fewer' : `Show all ${flags.length}`}
          </LinkButton>
        </p>
      )}
    </section>
  )
}
