import type { Pair } from '../../../model/assistant/conversation'

/** What something runs with, as the service says it. */
export const PairList = ({ pairs }: { pairs: Pair[] }) => (
  <dl className="grid grid-cols-[minmax(0,auto)_minmax(0,1fr)] gap-x-3 gap-y-1 text-compact">
    {pairs.map(({ k, v }, place) => (
      <div key={place} className="contents">
        <dt className="wrap-anywhere max-w-32 text-faint">{k || 'value'}</dt>
        <dd className="wrap-anywhere whitespace-pre-line">{v}</dd>
      </div>
    ))}
  </dl>
)
