/*
 * Edits where one person's pay is costed: to a single department, or to several with percentage
 * shares. The mode, the single department and the share rows are separate local state, filled from
 * the profile on mount, so switching between the modes loses nothing that was typed. Shares stay
 * text while they are edited and are turned into basis points (hundredths of a percent) on each
 * render, both for the check that unlocks the button and for the request. A save ends by reading
 * the profiles again.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { sumOf } from '../../../model/numbers'
import { basisPointsText } from '../../../model/payroll/departments-text'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { parseAmount } from '../../../model/payroll/salary-line'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormRow } from '../../ui/form/form-row'
import { LinkButton } from '../../ui/form/link-button'
import { useSaving } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { readProfiles } from '../people/pay-profiles'
import { costDeptText } from './cost-dept-text'

/**
 * One row as it is being edited: `share` is the percentage as typed, so half-finished input such
 * as "33." survives until the next key.
 */
interface Share {
  dept: string
  share: string
}

interface CostDepartmentEditorProps {
  profile: PayProfile
  depts: { id: string; name: string }[]
}

/** To which department somebody's pay is costed, or how it is shared out. */
export function CostDepartmentEditor({ profile, depts }: CostDepartmentEditorProps) {
  const { id, name, dept } = profile
  // Any source other than a split, including none at all, opens on the single department.
  const [mode, setMode] = useState(dept.src === 'split' ? 'split' : 'one')
  const [one, setOne] = useState(dept.set)
  const [shares, setShares] = useState(() => firstShares(profile))
  const { busy, error, save } = useSaving()
  // Percent to basis points: "60" becomes 6000. The rounding matters because decimals don't
  // multiply exactly: 4.35 * 100 is 434.99999999999994 in floating point, and has to count as 435
  // for the total to come out at exactly 10,000.
  const split = shares.map(row => ({ dept: row.dept, bp: Math.round(parseAmount(row.share) * 100) }))
  if (!depts.length)
    return (
      <p className="text-muted text-sm">
        Your company has no departments yet. Add them in Roles and access › Departments to cost pay by
        department.
      </p>
    )
  const keep = () =>
    save(
      async () => {
        // The single department is sent in both modes, but the split only when that mode is
        // chosen. In the other mode the spread of `false` adds no key, so rows left over from
        // trying out a split don't reach the server.
        await rpc('payroll.costDept', id, { dept: one, ...(mode === 'split' && { split }) }, true)
        // Part of the same save, so the button stays busy until the new allocation has been read.
        await readProfiles()
      },
      () =>
        toast.success(
          `Cost department saved for ${name}. Approved months keep the departments they were approved with.`,
        ),
    )
  return (
    <div>
      <p className="mb-3 text-muted text-sm">Now: {costDeptText(dept)}</p>
      <ChoicePills
        label="Cost department"
        value={mode}
        onChange={setMode}
        items={[
          ['one', 'One department'],
          ['split', 'Split'],
        ]}
      />
      <div>
        {mode === 'one' ? (
          <FormRow label="Department" htmlFor={`cd-${id}`}>
            <FormSelect
              id={`cd-${id}`}
              placeholder={`Follow People${dept.src === 'people' ? ` (now ${dept.alloc[0]?.name})` : ''}`}
              options={depts.map(({ id: key, name: label }) => [key, label] as const)}
              value={one}
              onChange={setOne}
            />
          </FormRow>
        ) : (
          <Shares shares={shares} depts={depts} onChange={setShares} />
        )}
      </div>
      <FormError error={error} />
      <Button
        variant="outline"
        className="mt-3"
        disabled={busy || (mode === 'split' && !isWholeSplit(split))}
        onClick={keep}
      >
        {busy ? 'Saving…' : 'Save cost department'}
      </Button>
    </div>
  )
}

/**
 * Limits adding only: at ten rows the link goes away, while rows that are already there are all
 * shown.
 */
const MOST_SHARES = 10

/**
 * Turns a stored split back into typed text, so 6000 basis points reads "60". Without one it
 * proposes two halves, the first on the department that pay is costed to now, if there is one, and
 * the second still to be picked.
 */
function firstShares({ dept: { src, alloc } }: PayProfile): Share[] {
  if (src === 'split') return alloc.map(({ id, bp }) => ({ dept: id, share: String(bp / 100) }))
  return [
    { dept: alloc[0]?.id ?? '', share: '50' },
    { dept: '', share: '50' },
  ]
}

/**
 * Three rules at once: the shares make exactly 10,000, each row has a department and more than
 * nothing, and no department comes twice. Three rows of 33.33 make 9,999 and are refused; 33.33,
 * 33.33 and 33.34 pass. A share that isn't a number turns the sum into NaN, which fails as well.
 */
const isWholeSplit = (split: { dept: string; bp: number }[]) =>
  sumOf(split, ({ bp }) => bp) === 10_000 &&
  split.every(({ dept, bp }) => dept && bp > 0) &&
  new Set(split.map(({ dept }) => dept)).size === split.length

interface SharesProps {
  shares: Share[]
  depts: { id: string; name: string }[]
  onChange(shares: Share[]): void
}

/**
 * Rows are known by their position, which is also their React key. That works because both fields
 * take their value from the array, so removing a row simply moves the later ones up. Remove is
 * offered from three rows on, since a split needs at least two.
 */
function Shares({ shares, depts, onChange }: SharesProps) {
  // A share that can't be read counts as 0 here, so the line below keeps showing a running total
  // while somebody types.
  const total = sumOf(shares, ({ share }) => Math.round(parseAmount(share) * 100) || 0)
  const change = (at: number, next: Partial<Share>) =>
    onChange(shares.map((row, place) => (place === at ? { ...row, ...next } : row)))
  return (
    <div className="mt-3 grid gap-2">
      {shares.map(({ dept, share }, at) => (
        <div key={at} className="flex items-center gap-2">
          <span className="min-w-0 grow">
            <FormSelect
              aria-label={`Department ${at + 1}`}
              placeholder="Pick a department"
              options={depts.map(({ id, name }) => [id, name] as const)}
              value={dept}
              onChange={picked => change(at, { dept: picked })}
            />
          </span>
          <span className="w-24">
            <FormInput
              aria-label={`Share ${at + 1} (%)`}
              inputMode="decimal"
              value={share}
              onChange={typed => change(at, { share: typed })}
            />
          </span>
          %
          {shares.length > 2 && (
            <Button
              size="sm"
              variant="ghost"
              aria-label={`Remove department ${at + 1}`}
              onClick={() => onChange(shares.filter((_, place) => place !== at))}
            >
              Remove
            </Button>
          )}
        </div>
      ))}
      <p className={mergeClasses('text-compact text-muted', total !== 10_000 && 'text-warn')}>
        Adds up to {basisPointsText(total)}
        {total !== 10_000 && ': it must be 100%'}
      </p>
      {shares.length < MOST_SHARES && (
        <LinkButton onClick={() => onChange([...shares, { dept: '', share: '' }])}>
          Add a department
        </LinkButton>
      )}
    </div>
  )
}
