/*
 * Shows the steps below an item with how many of them are done, and lets staff add another. The
 * list comes from item and no copy is kept here, so an added step shows once reload has brought a
 * new item. A press on a row goes to onOpen with the step, without the event.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemDetail } from '../../../model/projects/item'
import type { WorkItem } from '../../../model/projects/work'
import { ItemRow } from '../items/item-row'
import { QuickAdd } from '../quick-add/quick-add'
import { ItemSection } from './item-section'

interface SubItemsProps {
  boot: ProjectsBoot
  item: ItemDetail
  reload(): Promise<void>
  onOpen(item: Pick<WorkItem, 'id'>): void
}

export function SubItems({ boot, item, reload, onOpen }: SubItemsProps) {
  const { subIssues, teamId, projectId, milestoneId } = item
  // Staff get the section even while it's empty, since the field for adding is in it.
  if (!subIssues.length && !boot.me.staff) return null
  // With 2 of 5 steps carrying a doneAt the bar is 40% wide. It's drawn for a list with steps in
  // it, so the division has no zero below the line.
  const done = subIssues.filter(({ doneAt }) => doneAt).length
  return (
    <ItemSection
      title="Sub-items"
      tour="pi-subs"
      aside={
        subIssues.length > 0 && (
          <>
            <span className="num text-muted text-xs">
              {done} of {subIssues.length} done
            </span>
            <span className="h-1 w-24 overflow-hidden rounded-full bg-[hsl(var(--chart-track))]">
              <span
                className="block h-full rounded-full bg-good"
                style={{ width: `${(done / subIssues.length) * 100}%` }}
              />
            </span>
          </>
        )
      }
    >
      {subIssues.length > 0 && (
        <div role="list" className="mb-2 divide-y divide-line rounded-lg border border-line">
          {subIssues.map(step => (
            <ItemRow key={step.id} item={step} boot={boot} compact onOpen={(_event, one) => onOpen(one)} />
          ))}
        </div>
      )}
      {boot.me.staff && (
        <QuickAdd
          boot={boot}
          compact
          placeholder="Add a sub-item…"
          defaults={{ teamId, parentId: item.id, projectId, milestoneId }}
          onAdded={() => void reload()}
        />
      )}
    </ItemSection>
  )
}
