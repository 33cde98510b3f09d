/*
 * Lists what has to be settled before somebody leaves, with a count of what is done. Items are
 * either ticked by hand or automatic: those can't be ticked, and show instead how much is still
 * with the person. An open automatic item offers either a hand-over right here or a link to the
 * page where the work is given away. Page, link and wording come from the same place lookup, so
 * they agree with each other.
 */
import type { LeavingChecklist, LeavingItem } from '../../../model/people/leaving'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { AnimatedNumber } from '../../ui/animated-number'
import { Button } from '../../ui/button'
import { CheckCircle } from '../../ui/check-circle'
import { Card } from '../../ui/layout'
import { PassOn } from './pass-on'

interface LeavingItemsProps {
  person: string
  items: LeavingItem[]
  first: string
  disabled: boolean
  /**
   * Gets the item as it is now; the caller turns done around.
   */
  onTick(item: LeavingItem): void
  /**
   * Gets the checklist that follows from a hand-over, so the list is up to date at once.
   */
  onPassed(checklist: LeavingChecklist): void
}

export function LeavingItems({ person, items, first, disabled, onTick, onPassed }: LeavingItemsProps) {
  const { allows } = useApp()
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
                {item.auto
                  ? handOverText(item, first, placeOf(item, person), allows)
                  : item.done && `By ${item.by}`}
              </p>
              {item.dues?.map(due => (
                <p key={due} className="text-compact text-muted">
                  {due}
                </p>
              ))}
            </div>
            {item.auto &&
              !item.done &&
              (item.passes ? (
                <PassOn person={person} first={first} item={item.key} onPassed={onPassed} />
              ) : (
                allows(placeOf(item, person).page) && <OpenHandOver {...placeOf(item, person)} />
              ))}
          </div>
        ))}
      </Card>
    </>
  )
}

/**
 * Drawn only when the page is allowed; otherwise handOverText says whom to ask.
 */
function OpenHandOver({ page, params }: Place) {
  const { go } = useApp()
  return (
    <Button variant="outline" size="sm" onClick={() => go(page, params)}>
      Open
    </Button>
  )
}

/**
 * The first check that fits decides the text, so their order matters: done comes before any count,
 * and 'team' before passes, because a team can be passed on here too and would otherwise get the
 * general wording.
 */
function handOverText(
  item: LeavingItem,
  first: string,
  { page, name }: Place,
  allows: (page: string) => boolean,
) {
  if (item.done) return 'Nothing left'
  // A missing count is read as 0.
  if (item.key === 'team') return `${plural(item.count ?? 0, 'person reports', 'people report')} to ${first}.`
  // Names no page, since the item is handed over with the button beside it.
  if (item.passes) return `${item.count} still with ${first}.`
  // For 5 leads of Mita without access to them: "5 still with Mita. Ask an owner to give them to
  // someone else in Leads › All leads."
  if (!allows(page))
    return `${item.count} still with ${first}. Ask an owner to give them to someone else in ${name}.`
  const text = `${item.count} still with ${first}. Give them to someone else in ${name}.`
  return item.key === 'projects' ? `${text} An owner sees all of them there.` : text
}

/**
 * page and params are for navigation, name is the path as the reader sees it in the text.
 */
interface Place {
  page: string
  params?: Record<string, string>
  name: string
}

/** Where what is left with somebody is given to others. */
function placeOf({ key }: LeavingItem, person: string): Place {
  switch (key) {
    case 'leads':
      return { page: 'leads.list', name: 'Leads › All leads' }
    case 'projects':
      return {
        page: 'projects.issues',
        params: { assignee: person, show: 'open' },
        name: 'Projects › Items',
      }
    // Takes every other key, 'team' and items ticked by hand included; for those the result isn't
    // shown, because handOverText returns earlier or isn't called.
    default:
      return { page: 'compliance.tasks', name: 'Compliance › Tasks' }
  }
}
