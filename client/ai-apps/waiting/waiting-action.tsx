/*
 * Shows one action that an app wants to take, with its details, and lets a person approve or
 * decline it. A batch is listed item by item, a single action as pairs of name and value. Both
 * buttons go through the `decide` of the shared `deciding`, and a `closed` text takes the place of
 * the approve button but leaves declining possible.
 */
import { TriangleAlert } from 'lucide-react'
import { appInSentence } from '../../../model/ai-apps/ai-apps'
import type { AiWaitingAction } from '../../../model/ai-apps/methods'
import type { Pair } from '../../../model/assistant/conversation'
import { Button } from '../../ui/button'
import { Spinner } from '../../ui/spinner'
import type { Deciding } from './use-deciding'

interface WaitingActionProps {
  action: AiWaitingAction
  /**
   * Can be shared by several rows: `busy` holds the id of the action being answered. Any id
   * disables the buttons of each row that shares it, but only the row with that id shows the
   * spinner.
   */
  deciding: Deciding
  /** why it can't be approved now, and who can change that; empty where it can */
  closed: string
}

/** Something that an app wants done, with all that a person should see before they say yes. */
export function WaitingAction({ action, deciding: { busy, decide }, closed }: WaitingActionProps) {
  // `batch` goes before `shown`: where there is a batch, the pairs in `shown` aren't rendered.
  const { id, app, title, shown, batch } = action
  return (
    <div data-vexo-outside="" className="px-4 py-4">
      <p className="flex items-start gap-2.5 text-sm">
        <TriangleAlert aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-warn" />
        <span>
          <b className="font-semibold">{app}</b> asks to: <b className="font-semibold">{title}</b>
        </span>
      </p>
      <div className="mt-3 sm:pl-6.5">
        {batch ? <Batch items={batch} /> : <Details pairs={shown} />}
        {closed ? (
          <p className="mt-3 text-compact text-warn">{closed}</p>
        ) : (
          <p className="mt-3 text-compact text-muted">
            Approve only if you asked {appInSentence(app)} for exactly this.
            {batch && ' One approval runs every item above, once.'}
          </p>
        )}
        <div className="mt-3 flex gap-2 max-sm:*:grow">
          {!closed && (
            <Button size="sm" disabled={Boolean(busy)} onClick={() => decide(action, true)}>
              {busy === id && <Spinner />}
              Approve<span className="sr-only">: {title}</span>
            </Button>
          )}
          <Button size="sm" variant="outline" disabled={Boolean(busy)} onClick={() => decide(action, false)}>
            Decline<span className="sr-only">: {title}</span>
          </Button>
        </div>
      </div>
    </div>
  )
}

/**
 * The wrapper around each pair has `contents`, so it makes no box and its name and value become
 * cells of the two-column grid. `k` is the React key, so names have to differ within one action.
 */
const Details = ({ pairs }: { pairs: Pair[] }) => (
  <dl className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-4 gap-y-1.5 text-sm">
    {pairs.map(({ k, v }) => (
      <div key={k} className="contents">
        <dt className="text-muted">{k}</dt>
        <dd className="whitespace-pre-wrap break-words">{v}</dd>
      </div>
    ))}
  </dl>
)

/**
 * Items are keyed by place, because two of them may have the same title. Details are joined into
 * one line: the pairs Name/Ali and Day/Monday become "Name: Ali · Day: Monday".
 */
const Batch = ({ items }: { items: NonNullable<AiWaitingAction['batch']> }) => (
  <>
    <p className="mb-2 font-medium text-sm">{items.length} at once</p>
    <ol className="quiet-scroll max-h-72 list-decimal space-y-1.5 overflow-y-auto pl-6 text-sm marker:text-muted">
      {items.map(({ title, details }, place) => (
        <li key={place} className="break-words">
          {title}
          <span className="block text-compact text-muted">
            {details.map(({ k, v }) => `${k}: ${v}`).join(' · ')}
          </span>
        </li>
      ))}
    </ol>
  </>
)
