/*
 * Leads a person through the questions of a module, or shows SetupWait to those who may not answer
 * for it. useSetupFlow holds the course of things: the rows, the one on show, those begun and
 * whether it is done. Questions lays this out as header, step list, cards and summary, and passes
 * answers back to flow.answer. Once the flow is done, SetupDone takes the place of all that.
 */
import { ChevronLeft } from 'lucide-react'
import { Activity, useEffect, useRef } from 'react'
import { isLeftForLater } from '../../../model/setup/setup'
import { useApp } from '../../core/app-context'
import { prefersReducedMotion } from '../../core/device'
import { Button } from '../../ui/button'
import { PagePart } from '../../ui/entry-key'
import { Page } from '../../ui/page'
import { ProgressRing } from '../../ui/progress'
import { QuestionCard } from './question-card'
import { keyOf } from './rows'
import { SetupDone } from './setup-done'
import { SETUP_MODULES } from './setup-modules'
import { SetupStepList } from './setup-step-list'
import { SetupSummary } from './setup-summary'
import { SetupWait } from './setup-wait'
import { type FlowProps, useSetupFlow } from './use-setup-flow'

/** Gets a part of the product ready for a company, question by question. */
export const SetupFlow = (props: FlowProps) => (
  <PagePart value="questions">
    {props.state.can.answer.includes(props.module) ? <Questions {...props} /> : <SetupWait {...props} />}
  </PagePart>
)

function Questions(props: FlowProps) {
  const { module, state, onShown, onEnter } = props
  const { go } = useApp()
  const flow = useSetupFlow(props)
  const { rows, row, show } = flow
  const { page } = SETUP_MODULES[module]
  // biome-ignore lint/correctness/useExhaustiveDependencies: once it's on screen
  useEffect(() => onShown(), [])
  // Has to stay above the returns below, since React needs the same hooks in the same order on
  // each render. There may be no row yet, hence the guard.
  const top = useTopOfEach(row && keyOf(row))
  if (flow.isDone)
    return (
      <SetupDone
        module={module}
        steps={state.sections[module].steps}
        onOpen={() => {
          onEnter()
          go(page)
        }}
      />
    )
  if (!row) return null
  // On the first row this is 0, so before is rows[-1], which is undefined and turns Back off.
  const at = rows.findIndex(other => keyOf(other) === keyOf(row))
  const before = rows[at - 1]
  // Used twice below, under the step list and under the card; the screen width decides which of
  // the two is seen.
  const leave = <WayOut {...props} onOpen={flow.openAnyway} />
  // Cards that were begun stay mounted inside Activity, so what was typed in one is still there on
  // coming back to it. The one on show is picked by identity: row must be the same object as in
  // flow.begun, or every card would be hidden.
  return (
    <Page width="dash">
      <div ref={top} className="scroll-mt-4 md:scroll-mt-8">
        <Header module={module} isOpen={state.sections[module].open} {...flow} />
      </div>
      <div className="grid items-start gap-x-6 gap-y-6 md:grid-cols-[184px_minmax(0,1fr)] xl:grid-cols-[184px_minmax(0,1fr)_236px]">
        <div className="max-md:hidden">
          <SetupStepList module={module} rows={rows} shown={row} onShow={show} />
          {leave}
        </div>
        <div className="min-w-0">
          <div className="-ml-2 mb-2 flex items-center justify-between md:hidden">
            <Button variant="ghost" size="sm" disabled={!before} onClick={() => before && show(before)}>
              <ChevronLeft aria-hidden="true" />
              Back
            </Button>
            <span className="text-compact text-muted">
              Step {at + 1} of {rows.length}
            </span>
          </div>
          {flow.begun.map(question => (
            <Activity key={keyOf(question)} mode={question === row ? 'visible' : 'hidden'}>
              <QuestionCard
                module={module}
                rows={rows}
                row={question}
                state={state}
                busy={flow.isBusy}
                answer={flow.answer}
              />
            </Activity>
          ))}
          <div className="md:hidden">{leave}</div>
        </div>
        <SetupSummary module={module} state={state} className="md:col-start-2 xl:col-start-3" />
      </div>
    </Page>
  )
}

/** Whoever goes on to another question finds its beginning, with the keyboard as well. */
function useTopOfEach(question: string | undefined) {
  const top = useRef<HTMLDivElement>(null)
  // Starts with the first question, so opening the page neither takes the focus nor scrolls; only
  // a change after that does.
  const before = useRef(question)
  useEffect(() => {
    if (before.current === question) return
    before.current = question
    // The id is the heading's keyOf, like "money.start". Focus alone would make the browser jump
    // to the heading, so its scrolling is off and the next line does it.
    document.getElementById(question ?? '')?.focus({ preventScroll: true })
    // Scrolls to the wrapper around the header, so progress comes into view along with the
    // question.
    top.current?.scrollIntoView({ behavior: prefersReducedMotion() ? 'auto' : 'smooth' })
  }, [question])
  return top
}

/**
 * Gets the whole flow spread into it and picks what it needs. One percent feeds both the ring and
 * the bar; the bar is hidden from screen readers because the ring already has a label.
 */
function Header({
  module,
  isOpen,
  rows,
  answered,
  needed,
  percent,
}: Pick<FlowProps, 'module'> & { isOpen: boolean } & ReturnType<typeof useSetupFlow>) {
  const { label, promise, icon: Icon } = SETUP_MODULES[module]
  // With 2 needed and the label 'Money' this reads "2 needed to open Money"; at 0 it promises the
  // opening with the next answer. It shows only until the module is open, when the count of those
  // left for later takes over.
  const toOpen = needed ? `${needed} needed to open ${label}` : `${label} opens with your next answer`
  return (
    <header className="mb-7">
      <div className="flex items-center gap-4">
        <span className="grid size-11 shrink-0 place-items-center rounded-lg bg-violet-soft text-violet-ink max-sm:hidden">
          <Icon className="size-5" aria-hidden="true" />
        </span>
        <div className="min-w-0 grow">
          <h1 className="font-semibold text-2xl tracking-[-0.02em] max-sm:text-xl">Set up {label}</h1>
          <p className="mt-0.5 text-muted text-sm">{promise}</p>
        </div>
        <p className="shrink-0 text-right text-compact max-sm:hidden">
          <span className="num block font-medium">
            {answered} of {rows.length} answered
          </span>
          <span className="text-muted">
            {isOpen ? `${rows.filter(isLeftForLater).length} left for later` : toOpen}
          </span>
        </p>
        <ProgressRing value={percent} size={46} label={`${percent}% set up`} />
      </div>
      <div aria-hidden="true" className="mt-5 h-1 overflow-hidden rounded-full bg-[hsl(var(--chart-track))]">
        <div
          className="h-full rounded-full bg-(--c1) transition-[width] duration-500 ease-[cubic-bezier(0.22,1,0.36,1)]"
          style={{ width: `${percent}%` }}
        />
      </div>
    </header>
  )
}

/** Into the module, finished or not. */
function WayOut({ module, state, onEnter, onOpen }: FlowProps & { onOpen(): void }) {
  const { label } = SETUP_MODULES[module]
  const isOpen = state.sections[module].open
  // A module that isn't open yet offers a way in only to those with the right to open it anyway.
  // For them the button calls onOpen, which is flow.openAnyway; once open, it just calls onEnter.
  if (!isOpen && !state.can.open_anyway) return null
  return (
    <Button variant="ghost" size="sm" className="-ml-1 mt-4 text-muted" onClick={isOpen ? onEnter : onOpen}>
      {isOpen ? `Back to ${label}` : `Open ${label} anyway`}
    </Button>
  )
}
