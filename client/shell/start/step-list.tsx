/*
 * Lists the first steps with their state and lets a person open one, close the list or hide it for
 * good. It takes the items as a prop but closes itself through the shared checklist flag, so the
 * same code works in the popover and in the sheet. Ticks are not set here: they come with the
 * state that StartProvider reads from the server.
 */
import { ChevronRight, X } from 'lucide-react'
import type { StartItem, StartState } from '../../../model/shell/methods'
import { useApp } from '../../core/app-context'
import { CheckCircle } from '../../ui/check-circle'
import { mergeClasses } from '../../ui/merge-classes'
import { StaggerItem, StaggerList } from '../../ui/motion'
import { touchWording } from '../../ui/touch-wording'
import { useStart } from './start-context'

/**
 * closable adds a close button of its own; the popover asks for it, the sheet does not.
 */
export function StepList({ state: { items }, closable = false }: { state: StartState; closable?: boolean }) {
  const { save, setChecklist } = useStart()
  const { go, openSearch } = useApp()
  // An empty list counts as complete, because every is true when there are no items.
  const complete = items.every(item => item.done)
  // The list closes first, so it does not cover what opens. The 'cmdk' step opens the search even
  // if it has a page; a step with neither only closes the list. Done steps can be opened again as
  // long as they have a page.
  const open = ({ id, page, params }: StartItem) => {
    setChecklist(false)
    if (id === 'cmdk') openSearch()
    else if (page) go(page, params)
  }
  // Closing is immediate, while the sidebar button goes only once save has stored the change and
  // read the state again. If saving fails, the button stays and no error is shown.
  const dismiss = () => {
    setChecklist(false)
    void save({ dismissed: true })
  }
  return (
    <div>
      <div className="mb-3 flex items-start justify-between">
        <div>
          <p className="font-semibold text-base">{complete ? "You're all set" : 'Getting started'}</p>
          <p className="text-compact text-muted">
            {complete ? 'Nicely done.' : 'Steps tick themselves off.'}
          </p>
        </div>
        {closable && (
          <button
            type="button"
            aria-label="Close"
            onClick={() => setChecklist(false)}
            className="hit -mt-1 -mr-1 grid size-7 place-items-center rounded-full text-muted hover:bg-hover"
          >
            <X className="size-4" />
          </button>
        )}
      </div>
      <StaggerList className="-mx-2">
        {items.map(item => (
          <StaggerItem key={item.id}>
            <button
              type="button"
              disabled={item.done && !item.page}
              onClick={() => open(item)}
              className="no-hit flex w-full items-start gap-3 rounded-md p-2 text-left transition-colors enabled:hover:bg-hover"
            >
              <CheckCircle checked={item.done} outline />
              <span className="min-w-0 grow">
                <span
                  className={mergeClasses(
                    'block font-medium text-sm',
                    item.done && 'text-muted line-through',
                  )}
                >
                  {item.label}
                </span>
                <span className="block text-compact text-muted">{touchWording(item.hint)}</span>
              </span>
              {!item.done && (
                <ChevronRight className="mt-0.5 size-4 shrink-0 text-faint" aria-hidden="true" />
              )}
            </button>
          </StaggerItem>
        ))}
      </StaggerList>
      <button type="button" onClick={dismiss} className="hit mt-3 text-faint text-xs hover:text-foreground">
        Hide this list
      </button>
    </div>
  )
}
