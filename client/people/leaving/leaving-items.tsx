import type { LeavingItem } from '../../../model/people/leaving'
import { useApp } from '../../core/app-context'
import { AnimatedNumber } from '../../ui/animated-number'
import { Button } from '../../ui/button'
import { CheckCircle } from '../../ui/check-circle'
import { Card } from '../../ui/layout'

interface LeavingItemsProps {
  items: LeavingItem[]
  first: string
  disabled: boolean
  onTick(item: LeavingItem): void
}

export function LeavingItems({ items, first, disabled, onTick }: LeavingItemsProps) {
  return (
    <>
      <p className="mb-3 text-muted text-sm">
        <AnimatedNumber value={items.filter(({ done }) => done).length} still /> of {items.length} done
      </p>
      <Card>
        {items.map(item => (
          <div
            key={item.key}
            data-tour={item.auto ? 'off-auto' : 'off-item'}
            className="flex items-center gap-3 border-line border-t px-4 py-3 first:border-t-0"
          >
            <button
              type="button"
              aria-pressed={item.done}
              aria-label={item.label}
              disabled={disabled || item.auto}
              onClick={() => onTick(item)}
              className="hit rounded-full disabled:cursor-default"
            >
              <CheckCircle checked={item.done} size={22} outline tone="good" />
            </button>
            <div className="min-w-0 grow text-sm">
              <p>{item.label}</p>
              <p className="text-compact text-muted">
                {item.auto ? handOverText(item, first) : item.done && `By ${item.by}`}
              </p>
            </div>
            {item.auto && !item.done && <OpenHandOver page={placeOf(item).page} />}
          </div>
        ))}
      </Card>
    </>
  )
}

function OpenHandOver({ page }: { page: string }) {
  const { go } = useApp()
  return (
    <Button variant="outline" size="sm" onClick={() => go(page)}>
      Open
    </Button>
  )
}

function handOverText(item: LeavingItem, first: string) {
  if (item.done) return 'Nothing left'
  return `${item.count} still with ${first}. Give them to someone else in ${placeOf(item).name}.`
}

/** Where what is left with somebody is given to others. */
const placeOf = ({ key }: LeavingItem) =>
  key === 'leads'
    ? { page: 'leads.list', name: 'Leads › All leads' }
    : { page: 'compliance.tasks', name: 'Compliance › Tasks' }
