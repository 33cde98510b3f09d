/*
 * Lists the ready plans in a modal and hands the chosen one to the parent through onChoose. It
 * neither saves nor closes itself: the parent decides both through open.
 */
import { ChevronRight } from 'lucide-react'
import type { OutreachPlan } from '../../../model/outreach/plan'
import { READY_PLANS } from '../../../model/outreach/ready-plans'
import { FormModal } from '../../ui/form/form-modal'
import { Card, Row } from '../../ui/layout'

interface ReadyPlanChooserProps {
  open: boolean
  onClose(): void
  onChoose(plan: OutreachPlan): void
}

/**
 * Rows are keyed by name, so two ready plans must not share one. The caller gets the very object
 * held in READY_PLANS, not a copy, so it has to be treated as read-only or later choices would
 * start from the altered plan.
 */
export const ReadyPlanChooser = ({ open, onClose, onChoose }: ReadyPlanChooserProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="New plan"
    desc="Start from a ready plan and change anything."
  >
    <Card>
      {READY_PLANS.map(({ name, about, plan }) => (
        <Row key={name} onClick={() => onChoose(plan)}>
          <span className="min-w-0 grow">
            <span className="block font-medium text-sm">{name}</span>
            <span className="mt-0.5 block text-compact text-muted">{about}</span>
          </span>
          <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-faint" />
        </Row>
      ))}
    </Card>
  </FormModal>
)
