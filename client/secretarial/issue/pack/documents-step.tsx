/*
 * Shows the papers of an event as rows, each with a checkbox that puts it in the pack and a button
 * that brings it into view. The state lives in the ChosenPapers handed in: rows read from it
 * whether they are chosen, shown or edited, and change it through toggle. Without papers a
 * sentence stands in for the list, and the children are left out too.
 */
import type { ReactNode } from 'react'
import type { PaperSpec } from '../../../../model/secretarial/event-paper'
import { Checkbox } from '../../../ui/checkbox'
import { mergeClasses } from '../../../ui/merge-classes'
import { StepSection } from '../../../ui/step-section'
import type { ChosenPapers } from './use-chosen-papers'

interface DocumentsStepProps {
  step: number
  papers: ChosenPapers
  /**
   * Gets the paper whose row was pressed; remembering it is up to the caller.
   */
  onShow(paper: PaperSpec): void
  /** how they all look */
  children: ReactNode
}

/** The papers that the event has, and why. */
export const DocumentsStep = ({ step, papers, onShow, children }: DocumentsStepProps) => (
  <StepSection
    step={step}
    title="Documents"
    hint={
      papers.papers.length > 0 && (
        <>
          {papers.chosen.length} in the pack. Tap one to see it{' '}
          <span className="max-lg:hidden">on the right</span>
          <span className="lg:hidden">below</span>.
        </>
      )
    }
  >
    {papers.papers.length ? (
      <>
        <ul className="divide-y divide-line rounded-lg border border-line-strong">
          {papers.papers.map(paper => (
            <PaperRow key={paper.key} paper={paper} papers={papers} onShow={() => onShow(paper)} />
          ))}
        </ul>
        {children}
      </>
    ) : (
      <p className="text-muted text-sm">Nothing follows from this on paper.</p>
    )}
  </StepSection>
)

interface PaperRowProps {
  paper: PaperSpec
  papers: ChosenPapers
  onShow(): void
}

/**
 * Ticking and showing are separate controls, yet they can touch: while no paper was picked to
 * show, the first chosen one shows. With A and B both ticked, unticking A then brings B into view.
 */
function PaperRow({ paper, papers, onShow }: PaperRowProps) {
  const { title, why } = paper
  const isShown = papers.shown?.key === paper.key
  // The body exists only after an edit by hand, which is what earns the row its "edited" mark. The
  // mark takes the warning colour once the drafted text differs from the one that was edited.
  const { body, isOutdated } = papers.wordingFor(paper)
  return (
    <li
      className={mergeClasses(
        'flex items-start transition-colors first:rounded-t-lg last:rounded-b-lg',
        isShown ? 'bg-violet-soft' : 'hover:bg-hover',
      )}
    >
      <span className="py-3.5 pl-3.5">
        <Checkbox
          aria-label={`Include ${title}`}
          checked={papers.isChosen(paper)}
          onCheckedChange={() => papers.toggle(paper)}
        />
      </span>
      <button
        type="button"
        aria-current={isShown || undefined}
        onClick={onShow}
        className="no-hit -outline-offset-2 min-w-0 grow rounded-md px-3 py-3 text-left"
      >
        <span className="block font-medium text-sm">
          {title}
          {body && (
            <span className={mergeClasses('ml-1.5 font-normal text-muted', isOutdated && 'text-warn')}>
              edited
            </span>
          )}
        </span>
        <span className="block text-compact text-muted">{why}</span>
      </button>
    </li>
  )
}
