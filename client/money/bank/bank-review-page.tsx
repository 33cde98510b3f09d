import { CheckCheck, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { shortDay } from '../../../model/dates'
import type { BankLine, ReviewFilter, ReviewInbox } from '../../../model/money/bank-review'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { useHasRoom } from '../../ui/page-room'
import { EmptyState } from '../../ui/states'
import { useKeptState } from '../../ui/use-kept-state'
import { EvidenceStrip } from '../kit/evidence-strip'
import { MoneySection, useMoneyRights } from '../kit/money-section'
import { CategoryPicker } from './category-picker'
import { LeaveOut } from './leave-out'
import { LineCards } from './line-cards'
import type { LineSteps } from './line-steps'
import { LineTable } from './line-table'
import { withVat } from './sale-vat'
import { SharesTwice } from './shares-twice'
import { SuggestButton } from './suggest-button'
import { useSorting } from './use-sorting'

/** Lines of statements wait here until somebody says what they were. */
export const BankReviewPage = () => (
  <MoneySection page="money.review">
    <Page>
      <PageHeader title={translate('money.bank.review')} desc={translate('money.bank.review.desc')} />
      {/* on phones nobody accepts a line that lies below the screen */}
      <div className="flex flex-col">
        <EvidenceStrip className="mb-5 max-lg:order-last max-lg:mt-8" />
        <div>
          <Review />
        </div>
      </div>
    </Page>
  </MoneySection>
)

function Review() {
  const [filter, setFilter] = useKeptState<ReviewFilter>('money.review.filter', 'all')
  const { data, error, reload } = useLoaded(() => rpc('acc.review.inbox', filter), [filter], {
    seenAs: `money:review:${filter}`,
  })
  const { gone, hide, sort, sortAll } = useSorting(reload)
  const { finance } = useMoneyRights()
  const isDesktop = useHasRoom('lg')
  const [vats, setVats] = useState<Record<string, number>>({})
  const [picking, setPicking] = useState<BankLine>()
  const [leaving, setLeaving] = useState<BankLine>()
  const filters = FILTERS.map(key => [key, translate(`money.bank.filter.${key}`)] as const)
  const show = <ChoicePills label="Show" items={filters} value={filter} onChange={setFilter} />
  if (!data)
    return (
      <>
        {error && <div className="mb-4">{show}</div>}
        <NotLoaded error={error} retry={reload} rows={8} />
      </>
    )

  const lines = data.lines.filter(({ id }) => !gone.has(id)).map(line => withVat(line, vats[line.id]))
  const left = Math.max(0, data.total_count - (data.lines.length - lines.length))
  const steps: LineSteps = {
    onAccept: (line, always) =>
      line.suggestion ? void sort(line, line.suggestion.proposal.decision, always) : setPicking(line),
    onPick: setPicking,
    onVat: ({ id }, vat_bp) => setVats({ ...vats, [id]: vat_bp }),
    onLeaveOut: finance ? setLeaving : undefined,
  }
  const suggest = <SuggestButton lines={lines} vexo={data.vexo} onDone={reload} />
  const others = (
    <>
      <FilesToFix files={data.files} />
      <FounderTerms founder={data.founder} />
      <SharesTwice twins={data.twins} />
    </>
  )
  return (
    <>
      {isDesktop && others}
      <div data-tour="review-filter" className="mb-4 flex flex-wrap items-center gap-x-4 gap-y-2">
        {show}
        {isDesktop && suggest}
        <p className="text-muted text-sm max-lg:sr-only sm:ml-auto">
          {left
            ? translate('money.bank.left', { n: left, m: minutesFor(left) })
            : translate('money.bank.left.none')}
        </p>
      </div>
      <div data-tour="review-lines">
        {!lines.length ? (
          <Nothing filter={filter} left={left} />
        ) : isDesktop ? (
          <LineTable lines={lines} steps={steps} onAcceptAll={sortAll} />
        ) : (
          <LineCards lines={lines} steps={steps} />
        )}
      </div>
      {/* on phones the line and its buttons stand within reach of the thumb */}
      {!isDesktop && (
        <div className="mt-8">
          <div className="mb-6">{suggest}</div>
          {others}
        </div>
      )}
      <CategoryPicker line={picking} onClose={() => setPicking(undefined)} onDecide={sort} />
      <LeaveOut line={leaving} onClose={() => setLeaving(undefined)} onDone={({ id }) => hide([id])} />
    </>
  )
}

const FILTERS = ['all', 'suggested', 'unsorted'] as const

const SECONDS_A_LINE = 6

const minutesFor = (lines: number) => Math.max(1, Math.ceil((lines * SECONDS_A_LINE) / 60))

function Nothing({ filter, left }: { filter: ReviewFilter; left: number }) {
  const { go } = useApp()
  if (left)
    return (
      <EmptyState
        compact
        title={filter === 'suggested' ? 'No suggestions' : 'Every line has a suggestion'}
        body="Choose All to see what else waits."
      />
    )
  return (
    <EmptyState
      title={translate('money.bank.empty.title')}
      body={translate('money.bank.empty.body')}
      action={
        <Button variant="outline" onClick={() => go('money.import')}>
          <CheckCheck />
          Upload a statement
        </Button>
      }
    />
  )
}

function FilesToFix({ files }: Pick<ReviewInbox, 'files'>) {
  const { go } = useApp()
  if (!files.length) return null
  return (
    <section data-tour="review-files" className="mb-6">
      <h2 className="mb-3 font-semibold text-base">{translate('money.bank.files')}</h2>
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {files.map(({ id, place_name, file_name, problem }) => (
          <li key={id} {...peekLink('money.statement', { id })}>
            <button
              type="button"
              onClick={() => go('money.statement', { id })}
              className="flex w-full items-center gap-3 px-4 py-3 text-left text-sm hover:bg-hover"
            >
              <TriangleAlert className="size-4 shrink-0 text-warn" aria-hidden="true" />
              <span className="min-w-0 grow">
                {place_name} · <OutsideText>{file_name}</OutsideText>
                <span data-vexo-money="" className="block text-compact text-muted">
                  {problem}
                </span>
              </span>
              <span className="shrink-0 font-medium text-violet-ink max-sm:hidden">
                {translate('money.bank.fix')}
              </span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  )
}

function FounderTerms({ founder }: Pick<ReviewInbox, 'founder'>) {
  const { go } = useApp()
  const { finance } = useMoneyRights()
  if (!founder.length) return null
  return (
    <section className="mb-6">
      <h2 className="mb-3 font-semibold text-base">{translate('money.bank.founder')}</h2>
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {founder.map(({ id, name, kind, received_on }) => (
          <li key={id}>
            <button
              type="button"
              onClick={() => go('money.owed', { tab: 'dir', answer: id })}
              className="flex w-full items-center gap-3 px-4 py-3 text-left text-sm hover:bg-hover"
            >
              <span className="min-w-0 grow">
                {name} · {translate(`money.bank.founder.${kind}`)}
                <span className="block text-compact text-muted">
                  {received_on &&
                    `${translate('money.bank.founder.received', { day: shortDay(received_on) })}. `}
                  {translate('money.bank.founder.desc')}
                </span>
              </span>
              <span className={finance ? 'font-medium text-violet-ink' : 'text-muted'}>
                {translate(finance ? 'money.bank.founder.answer' : 'money.bank.founder.wait')}
              </span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  )
}
