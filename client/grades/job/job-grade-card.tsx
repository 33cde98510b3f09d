/*
 * Shows and edits the grade of one job: its level or range of levels, the band, the offer and the
 * terms. `useJobGrade` supplies one `editing` object that is handed down, so the parts share the
 * saved grade, the typed offer and the busy flag. Picking a level saves at once, while the offer
 * and its reason wait for a button. The band reaches the owner through `onBand` in two ways: from
 * the hook after a level is saved, and from the link in the band panel.
 */
import { Check, Layers } from 'lucide-react'
import { useState } from 'react'
import type { JobGrade } from '../../../model/grades/job-grade'
import { useApp } from '../../core/app-context'
import { Badge } from '../../ui/badge'
import { ActionButton } from '../../ui/form/action-button'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { NativeSelect } from '../../ui/form/native-select'
import { NumberInput } from '../../ui/form/number-input'
import { InfoTip } from '../../ui/info-tip'
import { NoteBox } from '../../ui/note-box'
import { Switch } from '../../ui/switch'
import { TitledCard } from '../../ui/titled-card'
import { gradeTaka } from '../parts/amounts'
import { SplitFigure } from '../parts/split-figure'
import { type EditedJobGrade, type SalaryBand, useJobGrade } from './use-job-grade'

interface JobGradeCardProps {
  job: string
  /** gets the band whenever the job comes to another level */
  onBand(band: SalaryBand): void
}

/** Puts a job of Hiring on a level, with what is offered there. */
export function JobGradeCard({ job, onBand }: JobGradeCardProps) {
  // Undefined until the grade has loaded, and the card draws nothing so long. The fields below
  // therefore mount with a loaded grade, which their first state depends on.
  const editing = useJobGrade(job, onBand)
  if (!editing) return null
  if (!editing.grade.framework) return <NoGradesYet />
  return (
    <div data-tour="hd-grade">
      <GradeFields editing={editing} onBand={onBand} />
    </div>
  )
}

/**
 * Stands in for the card while there is no framework, and carries the same `data-tour` mark so
 * that the mark is there either way. The button shows only to those who are allowed to open the
 * grades page.
 */
function NoGradesYet() {
  const { go, allows } = useApp()
  return (
    <div
      data-tour="hd-grade"
      className="flex flex-wrap items-center gap-3 rounded-lg border border-line-strong border-dashed p-4 text-compact text-muted"
    >
      <Layers aria-hidden="true" className="size-5 shrink-0" />
      <p className="min-w-0 grow basis-52">
        Set up grades in People › Grades to put this job on a level, with its pay band.
      </p>
      {allows('people.grades') && <ActionButton onClick={() => go('people.grades')}>Grades</ActionButton>}
    </div>
  )
}

function GradeFields({ editing, onBand }: { editing: EditedJobGrade; onBand(band: SalaryBand): void }) {
  const { grade, setLevel, busy } = editing
  const { from, to, framework, amounts, band, checks } = grade
  // Starts from the saved grade, then belongs to the switch alone. It cannot simply be `to !==
  // from`, since a range may be switched on before a second level is picked, when both are still
  // the same.
  const [isRange, setRange] = useState(to !== from)
  // Only the first blocking check is shown, near the bottom of the card.
  const blocked = checks.find(({ level }) => level === 'block')
  // Switching on saves nothing and just brings up the second select. Switching off saves only
  // where there was a real range: L2 to L4 becomes L2 alone, because `setLevel` takes `from` for a
  // `to` that is left out.
  const toggle = (isOn: boolean) => {
    setRange(isOn)
    // `void` drops the promise on purpose; a refused request is already caught and told in a toast
    // by the hook.
    if (!isOn && from && to !== from) void setLevel(from)
  }
  // The first select moves the end of the range along only when there is no separate one. For L2
  // to L4, picking L3 saves L3 to L4; for L2 alone it saves L3 for both ends, even with the switch
  // on. The second select shows its empty choice while both ends are equal, and stays disabled
  // until there is a first level.
  return (
    <TitledCard
      title="Grade"
      info={
        <InfoTip label="About the grade">
          Puts the job on a level of {framework?.name}.{' '}
          {amounts
            ? 'The offer defaults to its band; an offer outside it needs a reason that owners and People admins check.'
            : 'Owners and People admins see the bands; an offer outside one needs a reason they check.'}
        </InfoTip>
      }
      action={
        <span className="flex items-center gap-2">
          <label htmlFor="grade-range">A range</label>
          <Switch
            id="grade-range"
            aria-label="A range of grades"
            checked={isRange}
            onCheckedChange={toggle}
          />
        </span>
      }
    >
      <div className="grid gap-4">
        <div className={isRange ? 'grid grid-cols-2 gap-3' : ''}>
          <LevelSelect
            label={isRange ? 'From' : 'Level'}
            none="No grade"
            grade={grade}
            value={from}
            disabled={busy}
            onChange={level => setLevel(level, isRange && to !== from ? to : level)}
          />
          {isRange && (
            <LevelSelect
              label="To"
              none="Same"
              grade={grade}
              value={to === from ? '' : to}
              disabled={busy || !from}
              onChange={level => setLevel(from, level)}
            />
          )}
        </div>
        {from && band && <Band grade={grade} onUse={() => onBand(band)} />}
        {from && <Offer editing={editing} />}
        {blocked && (
          <p role="alert" className="text-bad text-compact">
            {blocked.text}
          </p>
        )}
        {grade.outOfBand && <OutsideBand editing={editing} />}
        {from && <Terms grade={grade} />}
      </div>
    </TitledCard>
  )
}

interface LevelSelectProps {
  label: string
  /** the choice of none */
  none: string
  grade: JobGrade
  value: string
  disabled: boolean
  /**
   * Gets the level's code, or an empty string for the choice of none.
   */
  onChange(level: string): void
}

/**
 * Options are grouped by track, and the code is the value that is saved. `rest` passes the value,
 * the disabled state and the change handler straight on to the select.
 */
const LevelSelect = ({ label, none, grade, ...rest }: LevelSelectProps) => (
  <Field label={label}>
    <NativeSelect {...rest}>
      <option value="">{none}</option>
      {grade.levels.map(track => (
        <optgroup key={track.name} label={track.name}>
          {track.levels.map(({ code, title }) => (
            <option key={code} value={code}>
              {code} · {title}
            </option>
          ))}
        </optgroup>
      ))}
    </NativeSelect>
  </Field>
)

function Band({ grade, onUse }: { grade: JobGrade; onUse(): void }) {
  // The defaults cover a missing band as well as missing parts of one. A band with only a bottom
  // reads as that amount "to no top", one with only a top as "no bottom to" that amount.
  const { basis = 'gross', min = null, max = null } = grade.band ?? {}
  // Codes are looked up across all tracks. For a range it is the lower select's level, `from`,
  // whose legal minimum is shown, and with no match the badge is left out.
  const level = grade.levels.flatMap(({ levels }) => levels).find(({ code }) => code === grade.from)
  // With neither end set there is nothing to copy into a salary range, so the link is hidden too.
  const isOpen = min === null && max === null
  return (
    <div className="grid gap-1 rounded-md border border-line px-3 py-2.5 text-compact">
      <p className="text-muted">Band</p>
      <p className="font-medium">
        {isOpen
          ? 'not set yet'
          : `${gradeTaka(min) || 'no bottom'} to ${gradeTaka(max) || 'no top'} ${basis} a month`}
      </p>
      {grade.framework?.legal && level?.floor && (
        <Badge tone="warn" className="justify-self-start">
          Legal minimum {gradeTaka(level.floor.gross)}
        </Badge>
      )}
      {!isOpen && (
        <p>
          <LinkButton onClick={onUse}>Use as the salary range</LinkButton>
        </p>
      )}
    </div>
  )
}

/**
 * Typing only changes the hook's draft; the save button appears once the draft differs from the
 * saved grade. A cleared amount is passed on as null, not undefined, because undefined would bring
 * the saved offer back into the field. The reason field and the pay split take turns: the split is
 * the saved grade's and shows only while the offer is not outside the band.
 */
function Offer({ editing }: { editing: EditedJobGrade }) {
  const { grade, offer, reason, isOutside, isChanged, busy, type, saveOffer } = editing
  return (
    <>
      <Field label={`Offer (${grade.band?.basis ?? 'gross'} a month)`}>
        <NumberInput
          grouped
          step={1}
          placeholder="৳"
          width={240}
          value={offer}
          onChange={amount => type({ offer: amount ?? null })}
        />
      </Field>
      {isOutside ? (
        <Field label="Why outside the band?" hint="Owners and People admins see this in My work.">
          <FormTextArea
            rows={2}
            maxLength={500}
            placeholder="e.g. Scarce skill, matching their current pay"
            value={reason}
            onChange={text => type({ reason: text })}
          />
        </Field>
      ) : (
        grade.split && <SplitFigure lines={grade.split.lines} />
      )}
      {isChanged && (
        <ActionButton className="justify-self-end" disabled={busy} onClick={saveOffer}>
          Save offer
        </ActionButton>
      )}
    </>
  )
}

/**
 * Shows the saved reason, not the one being typed above. A finished check comes first, then the
 * button for those who may review, and everybody else reads that it is waiting.
 */
function OutsideBand({ editing: { grade, review, busy } }: { editing: EditedJobGrade }) {
  const { reason, reviewed, can } = grade
  return (
    <NoteBox>
      <p>Outside the band: {reason}</p>
      <div className="mt-1.5 text-compact">
        {reviewed ? (
          <span className="inline-flex items-center gap-1">
            <Check aria-hidden="true" className="size-4" />
            Checked by {reviewed.by}
          </span>
        ) : can.review ? (
          <ActionButton disabled={busy} onClick={review}>
            Looks fine
          </ActionButton>
        ) : (
          'Waiting for an owner or the People admin'
        )}
      </div>
    </NoteBox>
  )
}

/**
 * Missing figures are spelled out instead of hiding the line: no probation, 30 days by the
 * employee and nothing for the employer reads "Probation not set, notice 30 days by them and ? by
 * the company". The contract fields sit in a string, since JSX would take their braces for code.
 */
function Terms({ grade: { probationMonths, noticeEmployee, noticeEmployer } }: { grade: JobGrade }) {
  const isKnown = probationMonths !== null || noticeEmployee !== null
  return (
    <div className="grid gap-1 text-compact text-muted">
      {isKnown && (
        <p>
          Probation {probationMonths === null ? 'not set' : `${probationMonths} months`}, notice{' '}
          {noticeEmployee ?? '?'} days by them and {noticeEmployer ?? '?'} by the company.
        </p>
      )}
      <p className="flex items-center gap-1">
        Contracts fill in the grade and pay split automatically
        <InfoTip label="Contract fields">
          {'Contract fields: {{job.grade}}, {{job.payScale}} and {{job.salaryBreakdown}}.'}
        </InfoTip>
      </p>
    </div>
  )
}
