/*
 * Decides what stands under the filters of the documents page: an error, the filing view, a
 * skeleton, the queue to sort, the withdrawn list or the table. The early returns are tried in
 * turn, so each may rely on what those before it ruled out. List, counts and search come from the
 * hub, while the selection and the opened document belong to the page.
 */
import type { ReactNode } from 'react'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { FoundStatus } from '../../ui/found-status'
import { MoreRows } from '../../ui/more-rows'
import { SectionSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { DocumentTable } from './document-table'
import { VexoFilingView } from './sorting/filing-view'
import { ToSortQueue } from './sorting/to-sort-queue'
import type { Hub } from './use-hub'
import { WithdrawnList } from './withdrawn-list'

interface HubListProps {
  hub: Hub
  selected: ReadonlySet<string>
  onSelect(ids: ReadonlySet<string>): void
  onOpen(id: string): void
  /** none while something else is sent */
  onUpload: (() => void) | undefined
}

export function HubList(props: HubListProps) {
  // The props are also kept whole, because NothingHere takes the same ones.
  const { hub, selected, onSelect, onOpen } = props
  const { filter, show, list, boot, query, refresh } = hub
  const { view } = filter
  // Undefined until boot is read, so each use below allows for that.
  const counts = boot.data?.counts
  // An error counts only while there is nothing to show. If a later load fails, the rows already
  // here stay.
  const error = list.items ? undefined : list.error
  if (error || (!boot.data && boot.error)) return <ErrorState error={error ?? boot.error} retry={refresh} />
  // Comes before the wait for items, because this view is given none of them.
  if (view === 'filing') return <VexoFilingView onOpen={onOpen} />
  if (!list.items) return <SectionSkeleton rows={6} label="Loading documents" className="mt-6" />
  // The queue needs boot's data, not just the items, so both must be there.
  if (view === 'review' && boot.data)
    return (
      <div className="mt-4">
        <ToSortQueue
          items={list.items}
          boot={boot.data}
          onDone={refresh}
          onOpen={onOpen}
          empty={<NothingHere {...props} />}
        />
        <MoreRows next={list.next} more={list.more} />
      </div>
    )
  // The counts below go through Boolean because React would print a bare 0 on the page. The line
  // about waiting uploads is only for the view of all documents, and the offer to search withdrawn
  // papers needs typed words and at least one such paper.
  return (
    <div className="mt-4 grid gap-4">
      {view === 'all' && Boolean(counts?.review) && (
        <button
          type="button"
          onClick={() => show({ view: 'review' })}
          className="no-hit flex w-full items-center gap-3 rounded-lg bg-surface px-4 py-3 text-left text-sm transition-colors hover:bg-hover"
        >
          <span className="grow">
            {plural(counts?.review ?? 0, 'upload')} {counts?.review === 1 ? 'is' : 'are'} waiting in To sort.
            They show here once filed.
          </span>
          <span className="shrink-0 font-medium">Sort them</span>
        </button>
      )}
      <FoundStatus typed={query} count={list.items.length} more={Boolean(list.more)} />
      {!list.items.length && <NothingHere {...props} />}
      {list.items.length > 0 &&
        (view === 'withdrawn' ? (
          <WithdrawnList documents={list.items} onOpen={onOpen} />
        ) : (
          <DocumentTable documents={list.items} selected={selected} onSelect={onSelect} onOpen={onOpen} />
        ))}
      <MoreRows next={list.next} more={list.more} />
      {query.trim() && view !== 'withdrawn' && Boolean(counts?.withdrawn) && (
        <p className="text-sm">
          <LinkButton onClick={() => show({ view: 'withdrawn' })}>Search withdrawn documents too</LinkButton>
        </p>
      )}
    </div>
  )
}

/**
 * Tells why the list is empty. The review queue gets it as its empty state too, so it must have
 * words for that view.
 */
function NothingHere({ hub, onUpload }: HubListProps) {
  const { filter, query, setQuery } = hub
  // Typed words come first: no match does not mean that the view itself is empty. Spaces alone are
  // no search.
  if (query.trim())
    return (
      <EmptyState
        compact
        title="Nothing matches"
        body="Try other words, or clear the filters."
        action={
          filter.view !== 'withdrawn' && (
            <Button variant="outline" onClick={() => setQuery('')}>
              Clear the search
            </Button>
          )
        }
      />
    )
  // Views with words of their own. Being listed here also takes away the Upload button below,
  // which tests for the view's name in this record.
  const empty: Record<string, [title: string, body: string, action?: ReactNode]> = {
    review: ['Nothing to sort', 'Everything uploaded has been filed. Drop more files in any time.'],
    withdrawn: [
      'Nothing withdrawn',
      'When a letter is withdrawn, a board decision undone or a meeting cancelled, its papers are kept here, read-only.',
    ],
  }
  // Any view not listed falls back to these words, with a title of its own only for "mine".
  const [title, body] = empty[filter.view] ?? [
    filter.view === 'mine' ? 'No documents of yours yet' : 'No documents here yet',
    'Drop files anywhere on this page, or press Upload. VexoKX reads each one and suggests where it goes.',
  ]
  // While something is being sent, onUpload is undefined and the button stays in place but
  // disabled.
  return (
    <EmptyState
      title={title}
      body={body}
      action={
        !(filter.view in empty) && (
          <Button variant="outline" disabled={!onUpload} onClick={onUpload}>
            Upload
          </Button>
        )
      }
    />
  )
}
