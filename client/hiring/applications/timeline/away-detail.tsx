/*
 * Folds a list of absences from a timed step under one line of text, with the total time away in
 * the heading. Opening it shows the absences in runs that share a question, each with its clock
 * times, length, manner of leaving and any copy or paste near it. Grouping and the wording of
 * times come from away-words, while this code chooses what to show when a value is missing.
 */
import { ChevronDown } from 'lucide-react'
import { Fragment } from 'react'
import type { AwayRecord } from '../../../../model/hiring/application'
import { sumOf } from '../../../../model/numbers'
import { Fold } from '../../../ui/form/fold'
import { awayRuns, awayText, wallClock } from './away-words'

/** When and how somebody left the page in a timed step, question by question. */
export function AwayDetail({ text, switches }: { text: string; switches: AwayRecord[] }) {
  // An absence without a known length counts as 0, so the total is a lower bound, and at 0 the
  // heading leaves it out. Lengths of 40000 and null give "40 s away in all".
  const total = sumOf(switches, ({ awayMs }) => awayMs ?? 0)
  return (
    <Fold
      buttonClassName="hit gap-1"
      contentClassName="grid gap-3 py-2 text-compact"
      head={
        <>
          <span>
            {text}
            {total > 0 && ` · ${awayText(total)} away in all`}
          </span>
          <ChevronDown className="size-4 shrink-0 text-faint transition-transform group-aria-expanded:rotate-180" />
        </>
      }
    >
      {awayRuns(switches).map(run => (
        <div key={run[0]?.at}>
          <p className="font-medium">{run[0]?.q ? `“${run[0].q}”` : 'Not on a question'}</p>
          <ul className="mt-1 grid gap-2">
            {run.map(one => (
              <Away key={one.at} away={one} />
            ))}
          </ul>
        </div>
      ))}
      <p className="text-muted">
        {[...new Set(switches.map(({ env }) => env))].filter(Boolean).map(env => (
          <Fragment key={env}>
            {env}
            <br />
          </Fragment>
        ))}
        Browsers never tell a page which site or app someone switched to, so that isn't known.
      </p>
    </Fold>
  )
}

/**
 * The satisfies check asks for wording for each way of leaving, so a new one must be added here
 * too.
 */
const HOW = {
  hidden: 'Another tab or app, or screen locked',
  blur: 'Another window in front, page still showing',
  fullscreen: 'Left full screen',
  '': 'Left the page',
} satisfies Record<AwayRecord['how'], string>

/**
 * In ms, compared before rounding: 29,600 reads "30 s" but doesn't get the warning colour yet.
 */
const LONG_AWAY = 30_000

function Away({ away }: { away: AwayRecord }) {
  const { at, backAt, awayMs, how, timeLeft, copyBefore, pasteAfter } = away
  // Compared with undefined, not by truth, so that 0 seconds still counts as a sign.
  const signs = [
    copyBefore !== undefined && `Copied text ${Math.round(copyBefore)} s before leaving`,
    pasteAfter !== undefined && `Pasted ${Math.round(pasteAfter)} s after coming back`,
  ].filter(Boolean)
  // A null length is put in words as not coming back, except for full screen, since leaving that
  // needn't mean leaving the page. Time left is in seconds: 125.7 reads "2:05 left".
  return (
    <li>
      <p className="num flex justify-between gap-3">
        <span>
          {wallClock(at)}
          {backAt && ` to ${wallClock(backAt)}`}
        </span>
        {awayMs !== null ? (
          <span className={awayMs >= LONG_AWAY ? 'text-warn' : ''}>{awayText(awayMs)}</span>
        ) : (
          how !== 'fullscreen' && <span className="text-warn">didn't come back</span>
        )}
      </p>
      <p className="text-muted">
        {HOW[how]}
        {timeLeft !== null &&
          ` · ${Math.floor(timeLeft / 60)}:${String(Math.floor(timeLeft % 60)).padStart(2, '0')} left`}
      </p>
      {signs.length > 0 && <p className="text-warn">{signs.join(' · ')}</p>}
    </li>
  )
}
