/*
 * Joins the trial inputs to the simulation and its result. The card holds what was typed,
 * SampleFields edits it, useSimulation asks for the pay after a pause, and SimulatedPay shows the
 * last answer, faded while a new one is due.
 */
import { useState } from 'react'
import { monthLater } from '../../../../model/dates'
import type { DesignerOptions, SchemeBody } from '../../../../model/incentives/scheme'
import { FormError } from '../../../ui/form/form-error'
import { TitledCard } from '../../../ui/titled-card'
import { SampleFields } from './sample-fields'
import { firstInputs, inputsFor } from './sample-inputs'
import { SimulatedPay } from './simulated-pay'
import { useSimulation } from './use-simulation'

interface TryItCardProps {
  /** empty while it isn't saved */
  scheme: string
  body: SchemeBody
  options: DesignerOptions
}

/** What somebody would earn by the rules on the screen. */
export function TryItCard({ scheme, body, options }: TryItCardProps) {
  // Keeps entries of rules that have since been removed, so bringing a rule back restores its
  // number; inputsFor drops them from what is sent. The initializer function runs on the first
  // render alone.
  const [typed, setTyped] = useState(() => firstInputs(options.plans))
  const { result, error, isWorking } = useSimulation(
    scheme,
    body,
    inputsFor(body.parts, typed),
    monthLater(options.thisMonth, -1),
  )
  return (
    <TitledCard title="Try it" action={isWorking && <span className="text-muted">Working it out…</span>}>
      <SampleFields
        parts={body.parts}
        options={options}
        inputs={typed}
        change={part => setTyped(now => ({ ...now, ...part }))}
      />
      <FormError error={error} />
      {result && <SimulatedPay result={result} isOld={isWorking} />}
    </TitledCard>
  )
}
