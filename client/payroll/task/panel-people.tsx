import type { ReactNode } from 'react'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { ScrollRegion } from '../../ui/scroll-region'
import { VirtualList } from '../../ui/virtual-list'

interface PanelPeopleProps {
  label: string
  people: PayProfile[]
  render(person: PayProfile): ReactNode
}

/** A line for each person, in a frame of its own: hundreds of them mustn't stand between a task and its steps. */
export const PanelPeople = ({ label, people, render }: PanelPeopleProps) => (
  <ScrollRegion aria-label={label} className="max-h-96 rounded-lg border border-line">
    <VirtualList
      items={people}
      keyOf={({ id }) => id}
      estimate={52}
      divided
      animate={false}
      render={person => <div className="flex items-center gap-3 px-3 py-2">{render(person)}</div>}
    />
  </ScrollRegion>
)
