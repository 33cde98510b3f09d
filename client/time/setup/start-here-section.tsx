/*
 * Turns the boot record and the list of work patterns into a checklist, with a progress ring above
 * it and a row of figures on top. Progress is not stored anywhere: each step works out its own
 * done flag from current data on every render, so changing a setting elsewhere is enough to tick
 * it. The board of patterns loads separately from the boot record, so the pattern step and the
 * figures begin with placeholders and fill in when it arrives. Steps and figures only lead to
 * other pages; nothing is edited here.
 */
import { Check, ChevronRight } from 'lucide-react'
import { WEEKDAYS, weekStartOf } from '../../../model/time/pattern-arithmetic'
import { weekdaysText } from '../../../model/time/pattern-words'
import type { ServedBoard } from '../../../model/time/patterns-board'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { ProgressRing } from '../../ui/progress'
import { useTime } from '../use-time-boot'
import { SetupSectionHeader } from './pieces'

/** What is filled in to begin with, to be checked once. */
export function StartHereSection() {
  const { boot } = useTime()
  const { go } = useApp()
  const { settings, types, holidays, today } = boot
  // The board is undefined until this call answers, which is why it is read with optional chaining
  // below, while the values from boot are there from the first render.
  const { data: board } = useLoaded(() => rpc('time.patterns.list'))
  // The day is text that begins with the year, so '2025-03-09' gives '2025'. It comes from the
  // boot record, not from the clock of the browser.
  const year = today.slice(0, 4)
  // The start of the week is worked out from the closed days and not read from a setting of its
  // own. Both weekday texts below get the same start, so open and closed days are listed in the
  // same order.
  const start = weekStartOf(settings.weeklyOff)
  // With days 5 and 6 closed, 0 to 4 remain. If all seven are closed the list is empty, the one
  // case in which the Work week step counts as not done.
  const open = WEEKDAYS.filter(day => !settings.weeklyOff.includes(day))
  // Counts holiday entries by the year their day begins with, so two entries on one date count as
  // two, and entries of other years are left out.
  const thisYear = holidays.filter(({ day }) => day.startsWith(year)).length
  // Falls back to plain words when no pattern is marked as the default, so the sentence in the
  // step below still reads well.
  const standard = board?.patterns.find(({ isDefault }) => isDefault)?.name ?? 'the default'
  // Carries its own leading comma and stays empty when no day is closed, so the line then ends
  // right after the open days.
  const closed = settings.weeklyOff.length ? `, closed ${weekdaysText(settings.weeklyOff, start)}` : ''
  // The order here is the order on screen, and title doubles as the React key, so titles must stay
  // unique. Attendance counts as done only when it is switched on: a company that leaves it off
  // stays at 4 of 5 and the ring at 80. The closing "as const" keeps each page entry a pair of
  // page and params, which the buttons take apart and hand to go.
  const steps = [
    {
      title: 'Work week',
      line: `Open ${weekdaysText(open, start)}${closed}.`,
      done: open.length > 0,
      page: ['time.setup', { s: 'week' }],
    },
    {
      title: 'Work patterns',
      line: board
        ? `${plural(board.patterns.length, 'pattern')}. Anyone not given one follows ${standard}.`
        : 'What each person is expected to work.',
      done: Boolean(board?.patterns.length),
      page: ['time.setup', { s: 'patterns' }],
    },
    {
      title: 'Attendance',
      line: settings.attendanceOn
        ? 'On. Everyone checks in and out from the app.'
        : 'Off. Nobody is ever marked absent.',
      done: settings.attendanceOn,
      page: ['time.setup', { s: 'attendance' }],
    },
    {
      title: 'Kinds of leave',
      line: types.length
        ? `${plural(types.length, 'kind')}, with the usual rules for your country.`
        : 'None yet.',
      done: types.length > 0,
      page: ['time.setup', { s: 'leave' }],
    },
    {
      title: 'Holidays',
      line: thisYear
        ? `${plural(thisYear, 'holiday')} in ${year}, in Time › Holidays.`
        : `No holidays for ${year} yet. Add them in Time › Holidays.`,
      done: thisYear > 0,
      page: ['time.holidays', {}],
    },
  ] as const
  // Three finished steps give "3 of 5 ready" and a ring value of 60. While the board is still
  // loading the pattern step counts as not done, so the number can rise by one a moment later.
  const ready = steps.filter(({ done }) => done).length
  const words = `${ready} of ${steps.length} ready`
  // The heading follows the saved setupDone flag, not the count of ready steps. The two can
  // differ: somebody may confirm the setup with steps still open, or have all of them ready and
  // not have confirmed yet.
  return (
    <>
      <SetupSectionHeader
        title="Start here"
        desc={
          settings.setupDone
            ? 'Everything is set up. Any of it can change at any time.'
            : 'The usual rules for your country are filled in. Check each one, then tap Looks right.'
        }
      />
      <PatternFigures board={board} />
      <Card>
        <div className="flex items-center gap-4 px-5 py-4">
          <ProgressRing value={Math.round((ready / steps.length) * 100)} label={words} />
          <div>
            <p className="font-semibold text-sm">{ready === steps.length ? 'All set' : words}</p>
            <p className="text-compact text-muted">Open a step to check or change it.</p>
          </div>
        </div>
        {steps.map(({ title, line, done, page: [page, params] }) => (
          <button
            key={title}
            type="button"
            onClick={() => go(page, params)}
            className="no-hit flex w-full items-center gap-4 border-line border-t px-5 py-3 text-left transition-colors hover:bg-hover"
          >
            <span
              role="img"
              aria-label={done ? 'Done' : 'To check'}
              className={mergeClasses(
                'grid size-5 shrink-0 place-items-center rounded-full border border-line-strong',
                done && 'border-transparent bg-good-soft text-good',
              )}
            >
              {done && <Check className="size-3.5" strokeWidth={3} aria-hidden="true" />}
            </span>
            <span className="min-w-0 grow text-sm">
              <span className="font-medium">{title}</span>
              <span className="block text-compact text-muted">{line}</span>
            </span>
            <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
          </button>
        ))}
      </Card>
    </>
  )
}

/** Who follows what; dots stand in until it is known. */
function PatternFigures({ board }: { board?: ServedBoard | undefined }) {
  const { go } = useApp()
  // The defaults let the counts below run without a board. They come out as 0 then, and the tiles
  // show dots in place of those zeros.
  const { patterns = [], people = [], follows = {}, rules = [], today = '' } = board ?? {}
  // Counts people whose rule comes from something narrower than the whole company. Somebody
  // without a rule is not counted, while a rule that is absent from follows is. Of ten people,
  // seven on the company rule, two on a rule of another scope and one without a rule give 2.
  const special = people.filter(({ rule }) => rule && follows[rule]?.source.scope !== 'company').length
  // The set drops repeats: three patterns of which two share an arrangement give 2.
  const arrangements = new Set(patterns.map(({ body }) => body.arrangement)).size
  // Only rules with an end date count as temporary. The end day itself is included, so a rule
  // ending today still counts, and so does one that has yet to begin, as its start is not looked
  // at. The dates are compared as text, which works while they are written year first.
  const temporary = rules.filter(({ to }) => to && to >= today).length
  const figures = [
    ['People with a pattern', people.length, board && `${special} not on the default`],
    ['Work patterns', patterns.length, board && `${plural(arrangements, 'kind')} of arrangement`],
    ['Temporary hours', temporary, temporary ? 'dates set, like Ramadan' : 'none planned'],
  ] as const
  return (
    <StatTiles
      className="mb-5"
      items={figures.map(([label, count, sub]) => ({
        label,
        value: board ? count : '…',
        sub,
        onClick: () => go('time.setup', { s: 'patterns' }),
      }))}
    />
  )
}
