/*
 * Shows the pay that a grade change brings, in one of three forms. A viewer who can't approve at
 * once sees the rise in per cent; one who can sees the full panel with amounts, or a bare field
 * when no pay is known. The figures come from the service's draft. What is typed goes into the
 * form's gross, which asks for a new draft, and the panel then follows from that.
 */
import { Sparkles, TrendingUp } from 'lucide-react'
import type { GradeChangeDraft, GradePay } from '../../../model/grades/grade-change'
import { bandPosition } from '../../../model/grades/levels'
import { Badge } from '../../ui/badge'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { NoteBox } from '../../ui/note-box'
import { gradeTaka, orOff } from '../parts/amounts'
import { FigureBoxes } from '../parts/figure-boxes'
import { BAND_CHIP, BAND_LABELS } from '../parts/grade-colours'
import { SplitFigure } from '../parts/split-figure'
import { BandBar } from './band-bar'
import type { GradeChangeForm } from './use-grade-change'

interface NewPayProps {
  change: GradeChangeForm
  draft: GradeChangeDraft
}

/** The pay that comes with it: to the taka for whoever approves, in per cent for whoever proposes. */
export function NewPay({ change, draft }: NewPayProps) {
  const { pay, to } = draft
  // This has to come before the amounts below: it keeps them from a viewer whose proposal goes to
  // somebody else. Without any pay in the draft nothing is shown.
  if (!change.approvesAtOnce) return pay && <RiseOnly pay={pay} />
  // The loose comparison covers both a missing pay and a gross of null, and PayPanel can then
  // count on a number.
  if (pay?.gross != null) return <PayPanel change={change} draft={draft} pay={pay} gross={pay.gross} />
  // With neither a level to go to nor a pay there is nothing to fill in.
  if (!to) return null
  return (
    <Field label="New gross a month" hint="No pay is recorded for them yet: type it.">
      <FormInput
        inputMode="numeric"
        value={change.gross}
        onChange={change.setGross}
        placeholder="e.g. 35,000"
      />
    </Field>
  )
}

/**
 * Names no amounts. A pctUp of 0 or null gives "Pay rises" without a figure.
 */
const RiseOnly = ({ pay: { pctUp, inBand, rule } }: { pay: GradePay }) => (
  <div className="grid gap-1 rounded-lg border border-line p-4">
    <p className="flex flex-wrap items-center gap-2 font-medium text-sm">
      {pctUp ? `Pay rises about ${pctUp} percent` : 'Pay rises'}
      <Badge tone={inBand ? 'good' : 'warn'}>{inBand ? 'Within band' : 'Outside the band'}</Badge>
    </p>
    <p className="text-compact text-muted">{rule}. The People admin sees the amounts when they approve it.</p>
  </div>
)

/**
 * The panel for whoever approves. Of the service's checks it shows the warnings except the one
 * coded 'band', since the badge at the top already tells where the pay stands. The gross comes as
 * a prop of its own because the caller has ruled out null, which pay.gross still allows by its
 * type.
 */
function PayPanel({ change, draft, pay, gross }: NewPayProps & { pay: GradePay; gross: number }) {
  const { from, to } = draft
  const band = to?.band
  // One end is enough for the text: a band with a bottom of 35,000 and no top still names its
  // bottom, then says "no top". BandBar needs both ends and stays away in that case.
  const hasBand = band && (band.min !== null || band.max !== null)
  const position = draftBandPosition(draft, pay)
  return (
    <div className="grid gap-4 rounded-lg border border-line p-4">
      <div>
        <p className="flex flex-wrap items-baseline gap-x-2 gap-y-1">
          {from.gross !== null && (
            <del className="num text-faint text-sm">
              <span className="sr-only">Now </span>
              {gradeTaka(from.gross)}
            </del>
          )}
          <b className="num font-semibold text-xl">{gradeTaka(gross)}</b>
          <span className="text-muted text-sm">gross a month</span>
        </p>
        <p className="mt-2 flex flex-wrap gap-2">
          {pay.delta !== null && pay.delta > 0 && (
            <Badge tone="good">
              <TrendingUp aria-hidden="true" />+{gradeTaka(pay.delta)}, {pay.pctUp} percent
            </Badge>
          )}
          <Badge tone={BAND_CHIP[position]}>{BAND_LABELS[position]}</Badge>
        </p>
        <p className="mt-2 flex items-start gap-1.5 text-compact text-muted">
          <Sparkles aria-hidden="true" className="mt-0.5 size-3.5 shrink-0" />
          <span>
            {pay.rule}
            {hasBand && `. Band ${gradeTaka(band.min) || 'no bottom'} to ${gradeTaka(band.max) || 'no top'}`}
          </span>
        </p>
      </div>
      <BandBar draft={draft} pay={pay} />
      <SplitFigure lines={pay.split} />
      {pay.linked && (
        <FigureBoxes
          figures={[
            ['Basic', gradeTaka(pay.basic)],
            ['Provident fund', pay.linked.pfPct ? `${gradeTaka(pay.linked.pfEmployee)} each` : 'Off'],
            ['Gratuity a year', orOff(pay.linked.gratuityPerYear)],
            ['Festival bonus up to', orOff(pay.linked.festivalBonusCap)],
          ]}
        />
      )}
      <Field
        label="New gross a month"
        hint="Change it if you like: the split, the checks and the impact follow."
      >
        <FormInput
          inputMode="numeric"
          value={change.gross}
          onChange={change.setGross}
          placeholder={gradeTaka(gross).slice(1)}
        />
      </Field>
      {pay.checks
        .filter(({ level, code }) => level === 'warn' && code !== 'band')
        .map(({ text }) => (
          <NoteBox key={text}>{text}</NoteBox>
        ))}
    </div>
  )
}

export function draftBandPosition({ to }: Pick<GradeChangeDraft, 'to'>, { gross, basic, inBand }: GradePay) {
  // Compares like with like: for a band on basic the basic pay is passed on, otherwise the gross.
  // In a band of 35,000 to 50,000 gross, a pay of 36,000 gross and 21,600 basic is judged by the
  // 36,000.
  const position = to && bandPosition(to.band.basis === 'basic' ? basic : gross, to.band.min, to.band.max)
  // Without a level, or when the comparison gives no answer, the service's own inBand decides
  // between 'in' and 'below'.
  return position ?? (inBand ? 'in' : 'below')
}
