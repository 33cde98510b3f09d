/*
 * Loads the joiner's documents and lays them out to be read, with a summary beside them and the
 * acceptance below. The outer component deals with loading, failure and an empty list, so that the
 * reader starts with at least one document. The reader owns the scroll measurement and shares it
 * between the thin bar at the top and the summary card. When acceptance fails because a text has
 * changed, the reload passes from here down to the accept section.
 */
import { ArrowLeft, Lock } from 'lucide-react'
import { useEffect, useRef } from 'react'
import type { JoinDocument } from '../../../../../model/hiring/join-document'
import { joinNames } from '../../../../../model/names'
import type { Joiner } from '../../../../../model/people/joining'
import { errorString } from '../../../../core/error-texts'
import { useLoaded } from '../../../../core/use-loaded'
import { Button } from '../../../../ui/button'
import { Loading } from '../../../../ui/loading'
import { MessagePage } from '../../../../ui/message-page'
import { PaperPages } from '../../../../ui/paper/paper-pages'
import { useMedia } from '../../../../ui/use-media'
import type { JoinApi } from '../use-join-api'
import { AcceptSection } from './accept-section'
import { ReadingCard } from './reading-card'
import { useReading } from './use-reading'

/**
 * `onBack` serves the reader and the page for a missing contract alike; `onSent` is passed down
 * untouched to the accept section.
 */
interface ContractStepProps {
  join: JoinApi
  joiner: Joiner
  onBack(): void
  onSent(): void
}

/** The last step where a contract was sent: it's read as it will be kept, and accepted word for word. */
export function ContractStep({ join, joiner, onBack, onSent }: ContractStepProps) {
  const {
    data: documents,
    failure,
    reload,
  } = useLoaded(() => join.call('join.contract'), [join], { live: false })
  // Only the first wait shows this. With a failure and no documents the next check takes over;
  // with documents at hand, a later failure doesn't take the reader away.
  if (!documents && !failure) return <Loading label="Opening your contract" />
  // Catches a failed load as well as an empty list. The reader, the card and the accept section
  // all take the first document unchecked, so they rely on this line.
  if (!documents?.length)
    return (
      <MessagePage
        title="Your contract isn't here"
        body={failure ? errorString(failure) : 'There is no contract for you to sign here.'}
        action={
          <Button variant="outline" onClick={onBack}>
            Back
          </Button>
        }
      />
    )
  return (
    <ContractReader
      documents={documents}
      company={joiner.company.name}
      join={join}
      onBack={onBack}
      onSent={onSent}
      onChanged={reload}
    />
  )
}

/**
 * Of the joiner only the company's name is needed below, so that is passed in place of the whole
 * record.
 */
interface ContractReaderProps extends Omit<ContractStepProps, 'joiner'> {
  documents: JoinDocument[]
  company: string
  /** they are to be read anew */
  onChanged(): void
}

function ContractReader({ documents, company, join, onBack, onSent, onChanged }: ContractReaderProps) {
  const heading = useRef<HTMLHeadingElement>(null)
  // Runs once, on mount, so that a screen reader starts at the new page's heading. `tabIndex={-1}`
  // is what lets a heading take focus, and `preventScroll` keeps that from moving the page.
  useEffect(() => heading.current?.focus({ preventScroll: true }), [])
  // The hook starts observing `reading.column` in its mount effect, so the column has to be there
  // from the first render. That holds because the loading state lives in the parent; moved in
  // here, the column's size changes would go unobserved.
  const reading = useReading()
  // True up to 639px and false from 640px, and handed to each `PaperPages` as `isToRead`.
  const isPhone = useMedia('(max-width: 639px)')
  const [first] = documents as [JoinDocument]
  const isOne = documents.length === 1
  // `data-doc` on each section is a contract with two others: `useReading` finds the documents by
  // it to note which were passed, and the summary card scrolls to them by it. The sections must
  // stay inside the element that holds `reading.column`. The summary comes before the papers in
  // the markup, so it stands above them on narrow screens; `lg:order-2` moves it to the right on
  // wide ones.
  return (
    <div className="pb-10">
      <span
        aria-hidden="true"
        className="fixed top-0 left-0 z-20 h-1 bg-violet lg:hidden"
        style={{ width: `${reading.percent}%` }}
      />
      <Button variant="ghost" className="mb-4 -ml-3" onClick={onBack}>
        <ArrowLeft />
        How you get paid
      </Button>
      <header className="max-w-[640px]">
        <p className="font-medium text-sm text-violet-ink">
          Last step: your {isOne ? 'contract' : 'documents'}
        </p>
        <h1
          ref={heading}
          tabIndex={-1}
          className="mt-1 font-semibold text-2xl tracking-[-0.02em] outline-none"
        >
          {isOne
            ? `Your ${first.kindLabel.toLowerCase()} with ${first.company}`
            : `Your documents from ${first.company}`}
        </h1>
        <p className="mt-2 text-muted text-reading">
          {!isOne &&
            `${documents.length} documents to read and sign: ${joinNames(documents.map(({ name }) => name))}. `}
          Read at your own pace. Every detail is filled in from what you just gave us; if something is wrong,
          go back and fix it before you sign.
        </p>
      </header>
      <div className="mt-8 grid grid-cols-1 items-start gap-8 lg:grid-cols-[minmax(0,1fr)_320px]">
        <aside className="grid grid-cols-1 gap-4 lg:sticky lg:top-6 lg:order-2">
          <ReadingCard documents={documents} reading={reading} />
          <p className="flex gap-2.5 text-compact text-muted">
            <Lock aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
            Only you and {company}'s People team see {isOne ? 'your contract' : 'these documents'}. Signed
            copies go to your documents and your email.
          </p>
        </aside>
        <div className="min-w-0">
          <div ref={reading.column} className="grid gap-10">
            {documents.map(({ id, name, paper }, at) => (
              <section key={id} data-doc={id} aria-label={name}>
                {!isOne && (
                  <p className="mb-2 flex justify-between gap-3 text-compact">
                    <span className="font-medium">{name}</span>
                    <span className="text-muted">
                      {at + 1} of {documents.length}
                    </span>
                  </p>
                )}
                <PaperPages paper={paper} isToRead={isPhone} />
              </section>
            ))}
          </div>
          <AcceptSection join={join} documents={documents} onSent={onSent} onChanged={onChanged} />
        </div>
      </div>
    </div>
  )
}
