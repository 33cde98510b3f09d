import type { ReactNode } from 'react'
import { NumberInput } from '../../ui/form/number-input'
import { InfoTip } from '../../ui/info-tip'

interface RuleRowProps {
  title: string
  tip?: string
  children: ReactNode
}

/** One rule of a course with its control at the right. */
export const RuleRow = ({ title, tip, children }: RuleRowProps) => (
  <div className="flex min-h-12 flex-wrap items-center justify-between gap-x-6 gap-y-2">
    <span className="flex items-center gap-1 text-sm">
      {title}
      {tip && <InfoTip label={`About ${title.toLowerCase()}`}>{tip}</InfoTip>}
    </span>
    {children}
  </div>
)

interface LimitRowProps {
  title: string
  tip?: string
  placeholder: string
  value: number | undefined
  most: number
  /** nothing where the rule falls away */
  onChange(value: number | undefined): void
}

/** A number that means nothing while it's empty or 0. */
export const LimitRow = ({ value, most, placeholder, onChange, ...row }: LimitRowProps) => (
  <RuleRow {...row}>
    <NumberInput
      label={row.title}
      width={110}
      step={1}
      max={most}
      placeholder={placeholder}
      value={value || undefined}
      onChange={number => onChange(number || undefined)}
    />
  </RuleRow>
)
