/*
 * Holds what the salary panels of a task share: their props, the card around them and the buttons
 * that lead to the salary pages. The panels fill the card and pass their buttons as actions, which
 * stand in a row under the content. Both buttons go to the same screen and differ in the view they
 * ask for.
 */
import { FileSpreadsheet } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ComplianceTask } from '../../../model/compliance/task'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'

export interface SalaryTaskProps {
  task: ComplianceTask
  /**
   * A day as year-month-day, such as 2026-11-01; the task's pay period is worked out with it.
   */
  today: string
  /** sets what was paid for the task */
  onAmount(amount: number): void
  /** asks colleagues for something on the task; missing for who may not ask */
  onAsk?: ((ask: string, detail: string, people: string[]) => void) | undefined
}

interface SalaryPanelFrameProps {
  title: string
  /**
   * Left out, the row of buttons isn't drawn.
   */
  actions?: ReactNode
  children: ReactNode
}

/** Frames what a task shows of the salaries. */
export const SalaryPanelFrame = ({ title, actions, children }: SalaryPanelFrameProps) => (
  <section data-tour="ts-pay" className="mb-6 rounded-lg border border-line bg-card p-4 text-sm">
    <h3 className="mb-2 flex items-center gap-2 font-semibold">
      <FileSpreadsheet className="size-4 text-muted" aria-hidden="true" />
      {title}
    </h3>
    <div className="grid gap-3 text-muted">{children}</div>
    {actions && <div className="mt-4 flex flex-wrap gap-2">{actions}</div>}
  </section>
)

export function OpenSheetButton({
  month,
  label = 'Open the salary sheet',
}: {
  /**
   * A month as year-month, such as 2026-07, handed on as the m of the screen.
   */
  month: string
  label?: string
}) {
  const { go } = useApp()
  return (
    <Button size="sm" variant="outline" onClick={() => go('compliance.salary', { view: 'month', m: month })}>
      {label}
    </Button>
  )
}

export function ProfilesButton() {
  const { go } = useApp()
  return (
    <Button size="sm" variant="outline" onClick={() => go('compliance.salary', { view: 'people' })}>
      Employee profiles
    </Button>
  )
}
