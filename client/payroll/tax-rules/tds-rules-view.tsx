/*
 * Shows the tax rules of one year as lines of label and value, and swaps them for the editor when
 * someone who may edit asks for it. The rules are looked up among those known so far, and
 * slabLines and otherLines turn them into text. Below them stand what is still unverified, the
 * sources and the link to the editor.
 */
import { useState } from 'react'
import { formatTakaGrouped } from '../../../model/money-text'
import type { TaxRules } from '../../../model/payroll/tax-rules'
import { safeHttpUrl } from '../../../model/web-address'
import { LinkButton } from '../../ui/form/link-button'
import { TdsRulesEditor } from './tds-rules-editor'
import { rulesOfYear, useTdsRules } from './use-tds-rules'

/** The income tax rules of one year, in words and numbers; whoever may changes them here. */
export function TdsRulesView({ fy }: { fy: string }) {
  // Can still be undefined. rulesOfYear gives rules to show all the same, but the link to the
  // editor stays away until canEdit is known to be true.
  const known = useTdsRules()
  const rules = rulesOfYear(fy, known)
  // The editor is mounted anew each time it opens, so it starts from the rules shown then and not
  // from what was typed and cancelled before.
  const [isEditing, setEditing] = useState(false)
  return (
    <section data-tour="calc-rules" className="mt-8">
      <h2 className="mb-2 font-semibold text-sm">
        Rules for FY {fy}
        {rules.editedBy && <span className="font-normal text-muted"> · changed by {rules.editedBy}</span>}
      </h2>
      {rules.assumed && (
        <p className="mb-2 text-compact text-muted">
          VexoKX doesn't have FY {fy}'s rules yet, so last year's are used. Check them against the Finance Act
          and change them if they moved.
        </p>
      )}
      {isEditing ? (
        <TdsRulesEditor rules={rules} onClose={() => setEditing(false)} />
      ) : (
        <Reading rules={rules} onEdit={known?.canEdit ? () => setEditing(true) : undefined} />
      )}
    </section>
  )
}

/**
 * Without onEdit the link to the editor isn't drawn.
 */
function Reading({ rules, onEdit }: { rules: TaxRules; onEdit: (() => void) | undefined }) {
  // Sources are filtered by safeHttpUrl before they become links. They are numbered after that, so
  // one left out makes no gap: of three with the second dropped, the links say Source 1 and Source
  // 2.
  const { unverified, sources } = rules
  return (
    <>
      <div className="rounded-lg border border-line bg-card p-4 text-sm">
        <dl className="gap-x-10 sm:columns-2">
          {slabLines(rules).map(([label, rate]) => (
            <Line key={label} label={label} value={rate} />
          ))}
        </dl>
        <dl className="mt-3 border-line border-t pt-3">
          {otherLines(rules).map(([label, text]) => (
            <Line key={label} label={label} value={text} />
          ))}
        </dl>
      </div>
      <p className="mt-2 flex flex-wrap items-baseline gap-x-3 gap-y-1 text-compact text-muted">
        {unverified.length > 0 && (
          <span>
            From budget reporting, not yet checked against the gazette:{' '}
            {unverified.map(key => UNVERIFIED[key] ?? key).join(', ')}.
          </span>
        )}
        {sources.filter(safeHttpUrl).map((source, place) => (
          <a key={source} href={source} target="_blank" rel="noopener noreferrer" className="text-violet-ink">
            Source {place + 1}
          </a>
        ))}
        {onEdit && (
          <span className="ml-auto">
            <LinkButton onClick={onEdit}>Change these numbers</LinkButton>
          </span>
        )}
      </p>
    </>
  )
}

/**
 * The slab lines flow in two columns on wider screens; break-inside-avoid keeps a label and its
 * value from being split between them.
 */
const Line = ({ label, value }: { label: string; value: string }) => (
  <div className="flex break-inside-avoid justify-between gap-4 py-1">
    <dt className="shrink-0 text-muted">{label}</dt>
    <dd className="num text-right">{value}</dd>
  </div>
)

/**
 * Words for the keys in unverified, which name a single figure or a whole group. A key without
 * words here is shown as it is.
 */
const UNVERIFIED: Record<string, string> = {
  'thresholds.general': 'the threshold',
  'thresholds.womenSenior': 'the women and 65+ threshold',
  'thresholds.disabledThirdGender': 'the disability and third-gender threshold',
  'thresholds.freedomFighter': "the freedom fighters' threshold",
  slabs: 'the slabs',
  'exemption.cap': 'the tax-free salary cap',
  rebate: 'the rebate',
  minTax: 'minimum tax',
}

const taka = formatTakaGrouped
/**
 * At most two decimals and no zeros at the end: 0.125 gives "12.5%" and 0.1 gives "10%".
 */
const percent = (share: number) => `${Number((share * 100).toFixed(2))}%`

/**
 * With a threshold of 400,000 and slabs of 300,000 and then the rest, the lines are "Up to
 * 400,000", "Next 300,000" and "Above 700,000". The general threshold is the start; the higher
 * ones have a line of their own in otherLines.
 */
function slabLines({ thresholds, slabs }: TaxRules): [string, string][] {
  // The income covered so far, raised by each slab in turn, so the slabs must be in order.
  let reached = thresholds.general
  return [
    [`Up to ${taka(reached)}`, '0%'],
    ...slabs.map(([width, rate]): [string, string] => {
      // The open slab has no width of its own and is named by where the others end, so it has to
      // come last.
      if (width === null) return [`Above ${taka(reached)}`, percent(rate)]
      reached += width
      return [`Next ${taka(width)}`, percent(rate)]
    }),
  ]
}

/**
 * Each entry is a label and its finished text. The shares are kept as fractions and go through
 * percent, the amounts through taka.
 */
function otherLines({ thresholds, exemption, rebate, minTax }: TaxRules): [string, string][] {
  const { womenSenior, disabledThirdGender, freedomFighter } = thresholds
  // When these two are equal, a single amount is shown in place of one for each area.
  const isSame = minTax.dhakaCtg === minTax.elsewhere
  return [
    ['Tax-free salary', `${percent(exemption.fraction)} of salary, at most ${taka(exemption.cap)}`],
    [
      'Higher thresholds',
      `women and 65+ ${taka(womenSenior)} · disability, third gender ${taka(disabledThirdGender)} · freedom fighters ${taka(freedomFighter)}`,
    ],
    [
      'Investment rebate',
      `lowest of ${percent(rebate.incomeRate)} of taxable income, ${percent(rebate.investRate)} of the investment, ${taka(rebate.cap)}`,
    ],
    [
      'Minimum tax',
      isSame
        ? taka(minTax.dhakaCtg)
        : `${taka(minTax.dhakaCtg)} Dhaka and Chattogram · ${taka(minTax.otherCity)} other cities · ${taka(minTax.elsewhere)} elsewhere`,
    ],
  ]
}
