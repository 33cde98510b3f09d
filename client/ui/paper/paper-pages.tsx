import { useDeferredValue } from 'react'
import type { Paper } from '../../../model/papers/paper'
import { useLoaded } from '../../core/use-loaded'
import { mergeClasses } from '../merge-classes'
import { ErrorState } from '../states'
import { PaperPage } from './paper-page'

const layOutHere = async (paper: Paper, isToRead: boolean) =>
  (await import('./lay-out-here')).layOutHere(paper, isToRead)

interface PaperPagesProps {
  paper: Paper
  /** large enough for a phone, in place of the pages as they are printed */
  isToRead?: boolean
  className?: string
}

/** The pages of a paper, one under the other: what its PDF shows. They follow what somebody types into it. */
export function PaperPages({ paper, isToRead = false, className }: PaperPagesProps) {
  const newest = useDeferredValue(paper)
  const {
    data: pages,
    error,
    reload,
  } = useLoaded(() => layOutHere(newest, isToRead), [newest, isToRead], {
    live: false,
  })
  if (error && !pages) return <ErrorState error={error} retry={reload} />
  return (
    <div className={mergeClasses('flex flex-col gap-4', className)}>
      {pages?.map((page, index) => (
        <PaperPage key={index} page={page} label={`${paper.title}, page ${index + 1} of ${pages.length}`} />
      )) ?? <BlankPage isWide={paper.isWide} />}
    </div>
  )
}

/** Keeps the room of the first page. */
const BlankPage = ({ isWide }: { isWide?: boolean }) => (
  <div
    role="status"
    aria-busy="true"
    className={mergeClasses(
      'flex items-start justify-center rounded-sm bg-white pt-16 text-[#57545c] text-sm shadow-raised',
      isWide ? 'aspect-[297/210]' : 'aspect-[210/297]',
    )}
  >
    <span className="vkx-fade-in">Preparing the pages…</span>
  </div>
)
