/*
 * Shows a person's current grade with its pay, band position and history on their profile, and
 * opens the dialogs that change it. One loaded record feeds the whole card, and each dialog hands
 * back a full new record that replaces it, so the parts stay in step without another request. Only
 * a pending change is followed by a reload. Which actions appear depends on the rights in the
 * record and on whether a grade or a pending change exists.
 */
import { ArrowUpRight, Plus, TrendingUp } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import type { ChangeKind } from '../../../model/grades/grade-change'
import { bandPosition } from '../../../model/grades/levels'
import type { GradeEntry, GradeMoney, PersonGrade } from '../../../model/grades/person-grade'
import { firstName } from '../../../model/names'
import { useApp } from '../../core/app-context'
import type { ProfilePartProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { LinkButton } from '../../ui/form/link-button'
import { InfoTip } from '../../ui/info-tip'
import { NoteBox } from '../../ui/note-box'
import { TitledCard } from '../../ui/titled-card'
import { GradeChangeDialog } from '../change/grade-change-dialog'
import { PendingChangeStrip } from '../change/pending-change-strip'
import { gradeTaka, orOff } from '../parts/amounts'
import { FigureBoxes } from '../parts/figure-boxes'
import { BAND_DOT, BAND_LABELS, BAND_TEXT } from '../parts/grade-colours'
import { LadderBar } from '../parts/ladder-bar'
import { LevelChip } from '../parts/level-chip'
import { SplitFigure } from '../parts/split-figure'
import { GradeHistory } from './grade-history'
import { RecordGradeDialog } from './record-grade-dialog'
import { RemoveGradeEntryDialog } from './remove-grade-entry-dialog'

/** Somebody's level, what it pays, and how they came there. */
export function ProfileGradeCard({ personId, name }: ProfilePartProps) {
  const { go } = useApp()
  const loaded = useLoaded(() => rpc('grades.person.get', personId), [personId])
  // Holds the kind of change as well as whether its dialog is wanted: undefined is closed, and
  // both buttons share the one dialog.
  const [changing, setChanging] = useState<ChangeKind>()
  // A plain flag, as this dialog has no value to carry. It is turned from false into undefined for
  // DialogFor, which matches how the other two states say "closed".
  const [recording, setRecording] = useState(false)
  // The entry itself is kept, not its id, so the dialog can be given it without looking it up in
  // the history.
  const [removing, setRemoving] = useState<GradeEntry>()
  const [showsHistory, setShowsHistory] = useState(false)
  const grade = loaded.data
  // The card stays away until the record is there. A person without a grade is shown only to those
  // who can edit, since for them it offers "Set grade". This return has to stay below the hooks,
  // because React needs them called in the same order on each render.
  if (!grade || (!grade.current && !grade.can.edit)) return null

  // While a change is pending, its strip takes the place of the promote and increment buttons, so
  // a second one can't be started from here. Money has its own condition and doesn't depend on a
  // current grade.
  const { current, money, can, pending, checks } = grade
  // Shared by the change and record dialogs. It puts the server's answer straight into the loaded
  // state and unfolds the history, so that the entry just made comes into view.
  const show = (next: PersonGrade) => {
    loaded.setData(next)
    setShowsHistory(true)
  }
  return (
    <div data-tour="profile-grade" className="scroll-mt-4">
      <TitledCard
        title="Grade"
        info={
          <InfoTip label="About grades">
            {can.edit
              ? 'From People › Grades. Record a hire, promotion or increment here; the history keeps every change with its date and reason.'
              : "Your level on the company's grade ladder, and how your pay splits."}
          </InfoTip>
        }
        action={
          can.edit && (
            <LinkButton onClick={() => setRecording(true)}>
              {current ? 'Record a change' : 'Set grade'}
            </LinkButton>
          )
        }
      >
        {current ? (
          <CurrentGrade grade={grade} />
        ) : (
          <p className="py-2 text-muted text-sm">
            No grade yet. Set {firstName(name)}'s level to show their band, split and history.
          </p>
        )}
        {current && can.promote && !pending && (
          <div className="my-3 flex flex-wrap gap-2 max-sm:*:flex-1">
            <Button size="sm" variant="outline" onClick={() => setChanging('promotion')}>
              <TrendingUp />
              Promote
            </Button>
            <Button size="sm" variant="outline" onClick={() => setChanging('increment')}>
              <Plus />
              Give an increment
            </Button>
          </div>
        )}
        {pending && <PendingChangeStrip change={pending} onDone={loaded.reload} />}
        {money && <Money money={money} />}
        {checks
          .filter(({ level }) => level === 'warn')
          .map(({ text }) => (
            <div key={text} className="mt-2">
              <NoteBox>{text}</NoteBox>
            </div>
          ))}
        <GradeHistory
          grade={grade}
          open={showsHistory}
          onToggle={() => setShowsHistory(!showsHistory)}
          onRemove={setRemoving}
        />
        {can.edit && (
          <button
            type="button"
            className="hit mt-2 flex w-full items-center justify-between py-1 text-compact text-muted hover:text-foreground"
            onClick={() => go('people.grades')}
          >
            The company's grades
            <ArrowUpRight aria-hidden="true" className="size-4" />
          </button>
        )}
      </TitledCard>
      <DialogFor value={changing}>
        {(kind, open) => (
          <GradeChangeDialog
            open={open}
            person={{ id: personId, name }}
            kind={kind}
            onClose={() => setChanging(undefined)}
            onDone={show}
          />
        )}
      </DialogFor>
      <DialogFor value={recording || undefined}>
        {(_, open) => (
          <RecordGradeDialog
            open={open}
            person={grade.person}
            isFirst={!current}
            onClose={() => setRecording(false)}
            onDone={show}
          />
        )}
      </DialogFor>
      <DialogFor value={removing}>
        {(entry, open) => (
          <RemoveGradeEntryDialog
            open={open}
            person={{ id: personId, name }}
            entry={entry}
            onClose={() => setRemoving(undefined)}
            onDone={next => {
              // Set directly and not through show: the "Remove…" link sits inside the history, so
              // it was already unfolded when this began.
              loaded.setData(next)
              toast.success('Removed. It stays on the history, struck through.')
            }}
          />
        )}
      </DialogFor>
    </div>
  )
}

function CurrentGrade({ grade: { current, level, money } }: { grade: PersonGrade }) {
  // The card checks this before drawing the component, but the type still allows null here; the
  // check narrows it for the lines below.
  if (!current) return null
  // A current entry can come without its level details. The band is then undefined, and the track
  // line, ladder bar and band position are left out, while the chip, title and pay remain.
  const { band } = level ?? {}
  // Compares the pay in the same terms as the band. For a band of 20,000 to 30,000 on basic,
  // somebody with 40,000 gross and 24,000 basic is placed by the 24,000; by gross they would seem
  // to be above it. Any basis other than "basic" goes by gross. Without money or a band there is
  // no position, and the coloured line isn't drawn.
  const position =
    money && band && bandPosition(money.split[band.basis === 'basic' ? 'basic' : 'gross'], band.min, band.max)
  return (
    <div className="flex flex-wrap items-start gap-x-6 gap-y-3 py-2">
      <div className="flex min-w-0 grow basis-64 gap-3">
        <LevelChip code={current.level} rank={level?.rank} of={level?.of} size="xl" />
        <div className="min-w-0 grow">
          <p className="font-medium text-reading">{current.title}</p>
          <p className="text-compact text-muted">
            {level && `${level.track} · Level ${level.rank} of ${level.of} · `}
            {current.reasonLabel} {shortDate(current.effective)}
          </p>
          {level && <LadderBar rank={level.rank} of={level.of} tone={level.tone} className="mt-2 max-w-80" />}
        </div>
      </div>
      {money && (
        <div className="sm:text-right">
          <p className="num font-semibold text-xl">{gradeTaka(money.split.gross)}</p>
          <p className="text-compact text-muted">gross a month{money.from === 'salary' && ', from Salary'}</p>
          {position && (
            <p className={`mt-1 inline-flex items-center gap-1.5 text-compact ${BAND_TEXT[position]}`}>
              <span aria-hidden="true" className={`size-2 rounded-full ${BAND_DOT[position]}`} />
              {BAND_LABELS[position]}
            </p>
          )}
        </div>
      )}
    </div>
  )
}

/**
 * Works nothing out: the split lines and the linked figures arrive ready in the record, so a
 * change to how they are calculated doesn't belong here.
 */
const Money = ({ money: { split, linked } }: { money: GradeMoney }) => (
  <div className="my-3 grid gap-4">
    <SplitFigure lines={split.lines} className="sm:grid-cols-2" />
    <FigureBoxes
      figures={[
        ['Provident fund', orOff(linked.pfEmployee)],
        ['Gratuity a year', orOff(linked.gratuityPerYear)],
        ['Festival bonus up to', orOff(linked.festivalBonusCap)],
        ['Overtime an hour', gradeTaka(linked.overtimeHourly)],
      ]}
    />
  </div>
)
