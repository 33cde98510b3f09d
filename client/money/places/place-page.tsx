/*
 * Shows one account with its facts, documents, entries and the actions the user may take. Place
 * loads the detail once and shares it with the menu, the facts and the first page of lines; Lines
 * then fetches older pages itself. Menu choices go up to Place as an overlay name, and a clicked
 * line goes up as an entry id, so the dialogs are all held in one spot. The switch for changes
 * asks for the detail again, and the answer remembers which setting it was fetched with.
 */
import { Ellipsis } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { PLACE_KINDS, type PlaceDetail, type PlaceLine } from '../../../model/money/place'
import { rateText } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { useStep } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { BackButton, PageHeader } from '../../ui/page-header'
import { Switch } from '../../ui/switch'
import { EvidenceByMonth } from '../close/evidence-by-month'
import { StatementUploadDialog } from '../close/statement-upload-dialog'
import { EntrySheet } from '../entry/entry-sheet'
import { openMoneyEntry } from '../entry/open-money-entry'
import { MoneyAmount } from '../kit/money-amount'
import { RecordDocuments } from '../papers/record-documents'
import { openMoneySort } from '../sorting/open-money-sort'
import { ConsentSwitches } from './consent-switches'
import { Difference } from './difference'
import { EditPlaceDialog } from './edit-place-dialog'
import { placeAsOfText } from './place-as-of-text'
import { PlaceBalanceDialog } from './place-balance-dialog'
import { PlaceLineRow } from './place-line-row'
import { PlacesPage } from './places-page'

/**
 * Without an id in the route the list of accounts takes the page's place.
 */
export const PlacePage = ({ params: { id } }: PageProps) => (id ? <Place id={id} /> : <PlacesPage />)

/**
 * One value for all dialogs, so two of them can't be open at once. The menu offers either close or
 * reopen, depending on whether the account has a closing date.
 */
type Overlay = 'balance' | 'statement' | 'edit' | 'close' | 'reopen'

/** One account: its balance beside its last statement, and everything that went in and out. */
function Place({ id }: { id: string }) {
  const { back } = useApp()
  // What the user asks for now. It can differ from loaded.changes until the matching answer
  // arrives.
  const [changes, setChanges] = useState(false)
  // The flag is returned along with the detail, so the page can tell which setting the lines on
  // screen belong to. It is also part of the seenAs key, which keeps the two views of an account
  // apart.
  const {
    data: loaded,
    error,
    reload,
  } = useLoaded(async () => ({ changes, detail: await rpc('acc.place.get', id, null, { changes }) }), [], {
    seenAs: `money:place:${id}:${changes}`,
    lasting: true,
  })
  // While the other setting loads this may still be the earlier answer, and its lines stay on
  // screen. If that load fails, the flags differ and an error is set, so the list gives way to a
  // retry.
  const data = loaded?.detail
  const [overlay, setOverlay] = useState<Overlay>()
  // The journal id of the line that was clicked; undefined closes the entry sheet. It is separate
  // from the overlay.
  const [entry, setEntry] = useState<string>()
  // Shared by every dialog of the overlay, whether it was cancelled or finished.
  const close = () => setOverlay(undefined)
  const goBack = <BackButton label={translate('places.title')} onClick={() => back('money.places')} />
  // Only missing data leads here. An error that comes while data is present leaves the page
  // standing, so a failed refresh doesn't wipe the account from view.
  if (!data)
    return (
      <Page>
        <PageHeader title="Account" back={goBack} />
        <NotLoaded error={error} retry={reload} rows={8} label="Opening the place" />
      </Page>
    )
  // The switch for changes appears when entries are hidden, and also while it is on. Otherwise it
  // could vanish once hidden is 0 and leave no way to turn it off.
  const { place, can, warnings, hidden } = data
  const { name, kind, holder_name, number_last4, closed_on } = place
  // Lines is keyed by the loaded flag. When that flips, the list is mounted afresh and drops its
  // older pages; without the key, a first page with changes would be joined to older pages fetched
  // without them.
  return (
    <Page>
      <PageHeader
        title={name}
        back={goBack}
        desc={
          kind === 'personal'
            ? `${holder_name}'s own account, used for company money`
            : `${PLACE_KINDS[kind].label}${number_last4 && ` ending ${number_last4}`}`
        }
        actions={<Actions detail={data} onOpen={setOverlay} />}
      />
      {closed_on && (
        <NoteBox className="mb-5">
          Closed on {shortDate(closed_on)}. Its history stays here;{' '}
          {can.finance ? 'open it again from the menu to use it.' : 'someone with Finance can open it again.'}
        </NoteBox>
      )}
      {warnings.map(text => (
        <NoteBox key={text} className="mb-5">
          {text}
        </NoteBox>
      ))}
      <Facts detail={data} />
      <div className="mt-8">
        {data.holder && (
          <Section title={translate('place.consent')}>
            <ConsentSwitches place={id} consent={data.consent} onDone={reload} />
          </Section>
        )}
        {kind === 'personal' && <EvidenceByMonth place={id} />}
        <RecordDocuments record={`acc_place:${id}`} title="Statements and documents" />
      </div>
      <section data-tour="money-place-lines">
        <header className="mb-3 flex items-center justify-between gap-3">
          <h2 className="font-semibold text-base">{translate('place.transactions')}</h2>
          {(hidden > 0 || changes) && (
            <label htmlFor="place-changes" className="flex items-center gap-2 text-compact text-muted">
              Show changes
              <Switch id="place-changes" checked={changes} onCheckedChange={setChanges} />
            </label>
          )}
        </header>
        {loaded.changes !== changes && error ? (
          <NotLoaded error={error} retry={reload} />
        ) : (
          <Lines
            key={String(loaded.changes)}
            id={id}
            changes={loaded.changes}
            first={data}
            onEntry={setEntry}
          />
        )}
      </section>
      <EntrySheet id={entry} onClose={() => setEntry(undefined)} />
      <PlaceBalanceDialog place={place} open={overlay === 'balance'} onClose={close} />
      <StatementUploadDialog place={place} open={overlay === 'statement'} onClose={close} />
      <EditPlaceDialog place={place} open={overlay === 'edit'} onClose={close} />
      <FormModal
        open={overlay === 'close'}
        onClose={close}
        title={`Close ${name}?`}
        desc="It leaves Cash and bank and every picker. Its entries, statements and documents stay, and it can be opened again from Show closed accounts. It closes only when the books show it at zero with nothing waiting in To review."
      >
        <ReasonForm
          placeholder="For example: the bank closed it on our request"
          label="Close the account"
          destructive
          maxLength={300}
          run={reason => rpc('acc.place.close', id, reason)}
          onDone={() => toast.success(`${name} is closed.`)}
          onClose={close}
        />
      </FormModal>
      <FormModal
        open={overlay === 'reopen'}
        onClose={close}
        title={`Open ${name} again?`}
        desc="It comes back to Cash and bank and the pickers."
      >
        <ReasonForm
          placeholder="For example: closed by mistake"
          label="Open it again"
          maxLength={300}
          run={reason => rpc('acc.place.reopen', id, reason)}
          onDone={() => toast.success(`${name} is open again.`)}
          onClose={close}
        />
      </FormModal>
    </Page>
  )
}

/**
 * Money in, money out and moves need the right to record and an open account. Closing takes only
 * those away: sorting, statement upload and the balance check don't look at the closing date.
 * Editing, closing and reopening need the finance right.
 */
function Actions({ detail, onOpen }: { detail: PlaceDetail; onOpen(overlay: Overlay): void }) {
  const { place, can, holder } = detail
  const { id, kind, closed_on } = place
  // Also sets what is filled in beforehand. A move starts with a personal account as its
  // destination but any other kind as its source, and sorting is scoped to directors instead of
  // the bank.
  const isOwn = kind === 'personal'
  // A personal balance is for its holder to confirm, so the right to record is not enough there.
  // This agrees with the balance dialog, which confirms for a personal account and takes a typed
  // statement balance for the rest.
  const canCheck = isOwn ? holder : can.record
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button
            variant="ghost"
            size="icon"
            aria-label="More for this account"
            data-tour="money-place-actions"
          >
            <Ellipsis />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem
            data-tour="money-sort"
            onSelect={() => openMoneySort({ scope: isOwn ? 'directors' : 'bank', place_id: id })}
          >
            Sort with Vexo
          </DropdownMenuItem>
          {can.statement && (
            <DropdownMenuItem onSelect={() => onOpen('statement')}>
              {translate('place.statementUpload')}
            </DropdownMenuItem>
          )}
          {canCheck && (
            <DropdownMenuItem onSelect={() => onOpen('balance')}>
              {isOwn ? translate('place.confirm') : 'Statement balance'}
            </DropdownMenuItem>
          )}
          {can.record && !closed_on && (
            <DropdownMenuItem
              onSelect={() =>
                openMoneyEntry({ mode: 'move', ...(isOwn ? { to_place_id: id } : { place_id: id }) })
              }
            >
              {translate('entry.move')}
            </DropdownMenuItem>
          )}
          {can.finance && (
            <>
              <DropdownMenuSeparator />
              <DropdownMenuItem onSelect={() => onOpen('edit')}>Edit account details</DropdownMenuItem>
              <DropdownMenuItem onSelect={() => onOpen(closed_on ? 'reopen' : 'close')}>
                {closed_on ? 'Open the account again…' : 'Close this account…'}
              </DropdownMenuItem>
            </>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
      {can.record && !closed_on && (
        <>
          <Button variant="outline" onClick={() => openMoneyEntry({ mode: 'in', place_id: id })}>
            {translate('money.in')}
          </Button>
          <Button onClick={() => openMoneyEntry({ mode: 'out', place_id: id })}>
            {translate('money.out')}
          </Button>
        </>
      )}
    </>
  )
}

/**
 * For a statement that disagrees with the books, Difference decides the wording: with 3 lines to
 * sort it asks for those first, and with 0 it shows the mismatch.
 */
function Facts({ detail: { place } }: { detail: PlaceDetail }) {
  // A statement balance of null means none was recorded, while 0 is a real balance and is shown.
  // The conversions line needs a statement and a converted amount other than 0: a statement of
  // 10000 with -2500 converted shows 10000 and then 7500.
  const {
    kind,
    balance_p,
    currency,
    fc_p,
    statement_p,
    converted_p,
    matches,
    since_p,
    carried_rate,
    entries,
    holder_name,
  } = place
  const isOwn = kind === 'personal'
  // For a personal account the sign moves into the words: -5000 is labelled as due to the holder
  // and shown as 5000. A balance of 0 takes the held-for wording.
  const held = translate(balance_p < 0 ? 'places.dueTo' : 'places.heldFor', { name: holder_name })
  // The fourth fact is the carried rate when there is one, and otherwise the number of entries, so
  // the grid keeps four cells either way.
  return (
    <dl
      data-vexo-money=""
      data-tour="money-place-facts"
      className="grid gap-5 rounded-lg border border-line bg-card p-5 sm:grid-cols-2 xl:grid-cols-4"
    >
      <Fact label={isOwn ? held : 'Balance'}>
        <MoneyAmount
          p={isOwn ? poisha(Math.abs(balance_p)) : balance_p}
          cur={currency}
          fc={fc_p === undefined ? undefined : Math.abs(fc_p)}
          strong
          tone
          className="text-xl"
        />
        <span className={`block text-compact ${place.stale ? 'text-warn' : 'text-muted'}`}>
          {placeAsOfText(place)}
        </span>
      </Fact>
      <Fact label={isOwn ? 'Confirmed balance' : 'Statement balance'}>
        {statement_p === null ? (
          <span className="text-muted">None yet</span>
        ) : (
          <span className="flex flex-wrap items-center gap-2">
            <MoneyAmount p={statement_p} strong />
            {matches ? (
              <Badge tone="good">Matches the books</Badge>
            ) : (
              <Difference toSort={place.to_sort}>{translate('places.mismatch')}</Difference>
            )}
          </span>
        )}
        {statement_p !== null && converted_p !== 0 && (
          <span className="mt-1 block text-compact text-muted">
            {translate('place.perStatement')} <MoneyAmount p={statement_p} />,{' '}
            {translate('place.afterConversions')} <MoneyAmount p={poisha(statement_p + converted_p)} />
            <InfoTip>{translate('place.conversionsWhy')}</InfoTip>
          </span>
        )}
      </Fact>
      <Fact label={isOwn ? 'Change since then' : 'Change since statement'}>
        {since_p ? (
          <MoneyAmount p={since_p} signed strong />
        ) : (
          <span className="text-muted">Nothing newer</span>
        )}
      </Fact>
      {carried_rate ? (
        <Fact label="Carried rate">
          ৳{rateText(carried_rate)} per {currency}
        </Fact>
      ) : (
        <Fact label="Entries">{entries}</Fact>
      )}
    </dl>
  )
}

/**
 * Yields a dt and dd pair, so it has to sit inside a dl as it does in Facts.
 */
const Fact = ({ label, children }: { label: string; children: React.ReactNode }) => (
  <div>
    <dt className="text-compact text-muted">{label}</dt>
    <dd className="mt-1 text-sm">{children}</dd>
  </div>
)

interface LinesProps {
  id: string
  /**
   * Must be the setting that first was fetched with, not the one just asked for, because older
   * pages are requested with it.
   */
  changes: boolean
  /**
   * The detail that Place has already loaded, used as page one so the newest lines need no second
   * request.
   */
  first: PlaceDetail
  onEntry(id: string): void
}

/**
 * Pages are chained by cursor: each answer brings its lines and, when there is more, the next
 * value to ask with.
 */
function Lines({ id, changes, first, onEntry }: LinesProps) {
  // Holds only the pages loaded on request, in the order they came. The first page stays a prop,
  // so a reload in Place shows through without copying it into state.
  const [older, setOlder] = useState<{ lines: PlaceLine[]; next?: string | undefined }[]>([])
  const { busy, step } = useStep()
  const pages = [first, ...older]
  const lines = pages.flatMap(page => page.lines)
  // Taken from the last page loaded. If the first page has a cursor and the second has none, the
  // button disappears after the second.
  const next = pages.at(-1)?.next
  // Appends to the list as it was when the click was handled. The button is disabled while a load
  // runs, which keeps two loads from using the same cursor or overwriting each other's page.
  const more = () =>
    step('more', async () => setOlder([...older, await rpc('acc.place.get', id, next ?? null, { changes })]))
  // Stands after the hooks, which must run on every render, and applies only when no page has
  // brought a line.
  if (!lines.length) return <p className="text-muted text-sm">{translate('place.noLines')}</p>
  return (
    <div className="grid grid-cols-1 gap-4">
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {lines.map(line => (
          <PlaceLineRow key={line.journal_id} line={line} onOpen={() => onEntry(line.journal_id)} />
        ))}
      </ul>
      {next && (
        <Button variant="outline" className="justify-self-center" disabled={Boolean(busy)} onClick={more}>
          {busy ? 'Loading…' : 'Show older'}
        </Button>
      )}
    </div>
  )
}
