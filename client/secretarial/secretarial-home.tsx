/*
 * Opens the company book and picks the page by what its reader may do. The book is loaded in one
 * place, and its edit permission decides between the tabbed OpenBook and a folder that can't be
 * changed. OpenBook derives one view from the book and shares it through BookContext, together
 * with the callbacks that reload, save and open the editors. The tabs below therefore need no
 * props for these, but must be rendered inside that context. Starting a decision or a letter only
 * sets state here, and the matching editor then appears over whichever tab is open.
 */
import { Gavel, PenLine } from 'lucide-react'
import { Suspense, useMemo, useState } from 'react'
import { todayBd } from '../../model/dates'
import type { CompanyBook } from '../../model/secretarial/book'
import { bookView } from '../../model/secretarial/book-view'
import { Button } from '../ui/button'
import { Loading } from '../ui/loading'
import { PageHeader } from '../ui/page-header'
import { SectionSkeleton } from '../ui/skeletons'
import { ErrorState } from '../ui/states'
import { Tabs } from '../ui/tabs'
import { useKeptState } from '../ui/use-kept-state'
import { PicturesNotice } from './book/pictures-notice'
import { useCompanyBook } from './book/use-company-book'
import { CompanyTab } from './company/company-tab'
import { CompanyFolder } from './folder/company-folder'
import { DecisionEditor, type DecisionStart, type LetterStart, LetterWriter } from './late-editors'
import { MinuteBook } from './minute-book/minute-book'
import { RegistersTab } from './registers/registers-tab'
import { StartTab } from './start/start-tab'
import { BookContext, useBook } from './use-book'

/** The company book: all of it for those who keep it, its folder for those who may look up papers. */
export function SecretarialHome() {
  const opened = useCompanyBook()
  const { book, error, reload } = opened
  // Until the book has arrived the optional chain is undefined, so somebody who may edit also
  // passes through the skeleton below first.
  if (book?.can.edit) return <OpenBook opened={opened} book={book} />
  return (
    <>
      <PageHeader
        title={book ? 'Company folder' : 'Company secretarial'}
        desc={book && 'Every board paper, certificate, register and letter, filed by year.'}
      />
      {error && <BookFailure error={error} retry={reload} />}
      {!error && !book && <SectionSkeleton rows={5} label="Opening the company book" />}
      {!error && book && <CompanyFolder papers={book.docs} mayChange={false} onChanged={reload} />}
    </>
  )
}

const TABS = [
  { id: 'start', label: 'Start' },
  { id: 'book', label: 'Minute book' },
  { id: 'registers', label: 'Registers' },
  { id: 'company', label: 'Company' },
  { id: 'folder', label: 'Folder' },
] as const
/**
 * Derived from TABS, so a new tab is added there, and needs a case of its own in OpenTab or its
 * panel stays blank.
 */
type BookTab = (typeof TABS)[number]['id']

interface OpenBookProps {
  opened: ReturnType<typeof useCompanyBook>
  book: CompanyBook
}

function OpenBook({ opened, book }: OpenBookProps) {
  const { error, reload, putPerson, putSettings, picsFailed, reloadPictures } = opened
  const today = todayBd()
  // Rebuilt only when the book or the day changes. The day is read on each render, so a page left
  // open past midnight moves on with its next one.
  const view = useMemo(() => bookView(book, today), [book, today])
  const [tab, setTab] = useKeptState<BookTab>('secretarial.tab', 'start')
  // Undefined means closed, for this and for the letter. An empty object still opens the writer,
  // which is why writeLetter({}) starts a letter with nothing chosen.
  const [decision, decide] = useState<DecisionStart>()
  const [letter, writeLetter] = useState<LetterStart>()
  const editor = {
    book,
    today,
    onDone: reload,
    onPerson: putPerson,
    picsFailed,
    onRetryPictures: reloadPictures,
  }
  // An error replaces only the tab's content. The editors stand outside that choice, so a failed
  // reload doesn't close what somebody is typing as long as the book is still held. They also have
  // their own Suspense, which keeps the header and tabs in place while an editor loads.
  return (
    <BookContext value={{ view, reload, putPerson, putSettings, reloadPictures, decide, writeLetter }}>
      <PageHeader
        title="Company secretarial"
        desc={`${view.legal}: board and shareholder decisions, the minute book, registers and official letters.`}
        actions={
          <Button variant="outline" data-tour="cs-write" onClick={() => writeLetter({})}>
            <PenLine />
            Write a letter
          </Button>
        }
        primary={{
          icon: Gavel,
          label: 'New decision',
          tour: 'cs-decide',
          onClick: () => decide({ kind: 'board' }),
        }}
      />
      {picsFailed && (
        <div className="mb-4">
          <PicturesNotice failed onRetry={reloadPictures} />
        </div>
      )}
      <div data-tour="cs-tabs" className="mb-6">
        <Tabs
          variant="underline"
          label="Company book"
          tabs={[...TABS]}
          value={tab}
          onChange={id => setTab(id as BookTab)}
        />
      </div>
      {error ? <BookFailure error={error} retry={reload} /> : <OpenTab tab={tab} onTab={setTab} />}
      <Suspense fallback={<Loading label="Opening" className="vkx-late fixed inset-0 z-50 bg-card" />}>
        {decision && <DecisionEditor {...editor} start={decision} onClose={() => decide(undefined)} />}
        {letter && <LetterWriter {...editor} start={letter} onClose={() => writeLetter(undefined)} />}
      </Suspense>
    </BookContext>
  )
}

const BookFailure = (failure: { error: string; retry(): void }) => (
  <ErrorState title="Couldn't open the company book" {...failure} />
)

function OpenTab({ tab, onTab }: { tab: BookTab; onTab(tab: BookTab): void }) {
  // Taken from the context and not from props, so the folder lists the same book as the other tabs
  // and reloads it after a change.
  const { view, reload } = useBook()
  switch (tab) {
    case 'start':
      return <StartTab onTab={onTab} />
    case 'book':
      return <MinuteBook />
    case 'registers':
      return <RegistersTab />
    case 'company':
      return <CompanyTab />
    case 'folder':
      return <CompanyFolder papers={view.b.docs} mayChange onChanged={reload} />
  }
}
