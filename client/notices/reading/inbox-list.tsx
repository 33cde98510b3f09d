/*
 * Draws the reader's inbox from two loads: the waiting notices, which the caller holds and passes
 * in, and the earlier ones, fetched here page by page. One choice of kind covers both, applied to
 * the waiting ones in the browser and to the pages by the request. Neither part is drawn until
 * both loads have brought something. Waiting notices become cards with an action, earlier ones
 * plain rows that open.
 */
import { useState } from 'react'
import { NOTICE_KINDS, type NoticeKind, type ReadNotice } from '../../../model/notices/notice'
import { sumOf } from '../../../model/numbers'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { usePages } from '../../core/use-pages'
import { CountBadge } from '../../ui/badge'
import { Card, Row, Section } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { EmptyState } from '../../ui/states'
import { noticeDueText } from '../kit/due-text'
import { NoticeStatusBadge } from '../kit/notice-badges'
import { NoticeKindIcon, NoticeKindTag } from '../kit/notice-kind-icon'
import { KIND_LOOKS } from '../kit/notice-kinds'
import { NoticeCard } from './notice-card'
import { useAcknowledge } from './use-acknowledge'

interface InboxListProps {
  /**
   * Typed from the hook, so the prop follows whatever the load returns. The caller owns this load;
   * the list reads it and asks it to reload.
   */
  waiting: ReturnType<typeof useWaitingNotices>
  canPost: boolean
  onOpen(notice: ReadNotice): void
}

/**
 * A hook of its own, so that the component above the list can call it and use the same result
 * elsewhere.
 */
export const useWaitingNotices = () =>
  useLoaded(() => rpc('notices.mine', 'open'), [], { seenAs: 'notices.open' })

/** Every notice that somebody was sent: first those that still need them. */
export function InboxList({ waiting, canPost, onOpen }: InboxListProps) {
  // '' stands for every kind.
  const [kind, setKind] = useState<NoticeKind | ''>('')
  const { data: kinds } = useLoaded(() => rpc('notices.kinds'))
  // `kind` goes in twice: into the request, unless it is '', and as the value that the pages
  // depend on.
  const earlier = usePages(asked => rpc('notices.list', { ...asked, ...(kind && { kind }) }), kind)
  const { busy, acknowledge } = useAcknowledge()
  // One message is enough for two loads; that of the waiting notices goes first.
  const error = waiting.error ?? earlier.error
  // With a single kind there is nothing to choose between. Until the kinds have loaded, or if that
  // load fails, the filter is simply absent, and the list doesn't wait for it.
  const filter = kinds && Object.keys(kinds).length > 1 && (
    <KindFilter kinds={kinds} value={kind} onChange={setKind} />
  )
  // The filter is left out while loading but shown beside an error, so that the reader can still
  // change the kind when one of them fails to load.
  if (!waiting.data || !earlier.items)
    return (
      <Section aside={error && filter}>
        <NotLoaded
          error={error}
          rows={4}
          retry={() => {
            // Both are asked again, whichever of them failed.
            void waiting.reload()
            void earlier.reload()
          }}
        />
      </Section>
    )

  // Filtering here needs no request: of 3 waiting notices with 1 of the chosen kind, that one
  // stays, and the badge says 1.
  const needed = waiting.data.filter(notice => !kind || notice.kind === kind)
  // The filter stays above an empty result, or a reader who chose a kind without notices couldn't
  // get back to all. The wording tells that case from an inbox that holds nothing at all.
  if (!needed.length && !earlier.items.length)
    return (
      <Section aside={filter}>
        {kind ? <EmptyState compact title="No notices of this kind" /> : <NoNotices canPost={canPost} />}
      </Section>
    )
  // The filter goes with whichever section comes first, so it is drawn once. With waiting notices
  // it sits on Needs you and the rest is called Earlier; without them it moves to the second
  // section, then called All notices.
  return (
    <div data-tour="nt-list">
      {needed.length > 0 && (
        <Section
          title={
            <span className="flex items-center gap-2">
              Needs you <CountBadge n={needed.length} />
            </span>
          }
          aside={filter}
        >
          <div className="grid gap-3">
            {needed.map(notice => (
              <NoticeCard
                key={notice.id}
                notice={notice}
                busy={busy === notice.id}
                onOpen={() => onOpen(notice)}
                onAct={() => acknowledge(notice)}
              />
            ))}
          </div>
        </Section>
      )}
      {earlier.items.length > 0 && (
        <Section title={needed.length ? 'Earlier' : 'All notices'} aside={!needed.length && filter}>
          <Card>
            {earlier.items.map(notice => (
              <NoticeRow key={notice.id} notice={notice} onOpen={() => onOpen(notice)} />
            ))}
          </Card>
          <MoreRows next={earlier.next} more={earlier.more} />
        </Section>
      )}
    </div>
  )
}

interface KindFilterProps {
  /**
   * A kind may be missing here, which counts as 0.
   */
  kinds: Partial<Record<NoticeKind, number>>
  value: NoticeKind | ''
  onChange(kind: NoticeKind | ''): void
}

function KindFilter({ kinds, value, onChange }: KindFilterProps) {
  // Goes by the order of NOTICE_KINDS, not that of the answer, and drops kinds that are missing or
  // 0. Counts of 4, 0 and 2 give two options, and All shows 6.
  const present = NOTICE_KINDS.filter(kind => kinds[kind])
  // The picker says 'all' where the state says ''. On the way back the id is looked up among the
  // kinds present, so 'all' finds no match and becomes ''.
  return (
    <FilterPicker
      label="Kind"
      value={value || 'all'}
      options={[
        { id: 'all', label: 'All', n: sumOf(present, kind => kinds[kind] ?? 0) },
        ...present.map(kind => ({ id: kind, label: KIND_LOOKS[kind].label, n: kinds[kind] ?? 0 })),
      ]}
      onChange={id => onChange(present.find(kind => kind === id) ?? '')}
    />
  )
}

const NoNotices = ({ canPost }: { canPost: boolean }) => (
  <EmptyState
    title="No notices yet"
    body={
      canPost
        ? 'Notices sent to you land here and on Home. Post your own from New notice.'
        : 'When your company or your manager posts one for you, it shows here and on Home.'
    }
  />
)

/**
 * A row offers no action of its own, whatever the status; everything else happens in what `onOpen`
 * shows.
 */
function NoticeRow({ notice, onOpen }: { notice: ReadNotice; onOpen(): void }) {
  const { id, kind, title, by, status, level } = notice
  return (
    <Row data-focus={id} onClick={onOpen}>
      <NoticeKindIcon kind={kind} size={32} urgent={level === 'urgent'} />
      <span className="min-w-0 grow">
        <span className="block truncate font-medium text-sm">{title}</span>
        <span className="block text-compact text-muted sm:truncate">
          From {by} · {noticeDueText(notice)}
        </span>
      </span>
      <NoticeStatusBadge s={status} />
      <span className="max-sm:hidden">
        <NoticeKindTag kind={kind} />
      </span>
    </Row>
  )
}
