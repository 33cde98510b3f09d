/*
 * Takes a statement file for one open bank or wallet account and shows what became of it.
 * ImportForm loads the accounts, settles on one and gives it to useStatementFile, which hands back
 * the file, its preview, the column layout and the outcome. The form is built from those values,
 * so one render covers choosing, previewing and uploading. Once there is an outcome it replaces
 * the form: a quarantined statement goes to KeptAsideStatement by its id, and other outcomes go to
 * Imported, which follows the progress of the import.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { layoutObstacle } from '../../../model/money/bank-layout'
import type { ImportOutcome, StatementProgress } from '../../../model/money/bank-statement'
import { isCashBox } from '../../../model/money/place'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useFollowed } from '../../core/use-followed'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FileChoice } from '../../ui/form/file-choice'
import { FormSelect } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Spinner } from '../../ui/spinner'
import { EmptyState } from '../../ui/states'
import { StepsDone } from '../../ui/steps-done'
import { TitledCard } from '../../ui/titled-card'
import { VexoMark } from '../../ui/vexo-mark'
import { MoneySection } from '../kit/money-section'
import { ColumnMapping } from './column-mapping'
import { KeptAsideStatement } from './kept-aside-statement'
import { PdfCard } from './pdf-card'
import { periodText } from './period-text'
import { STATEMENT_FILES } from './statement-files'
import { canCopy } from './unread-pdf'
import { UploadedStatements } from './uploaded-statements'
import { useHandedOver } from './use-handed-over'
import { useStatementFile } from './use-statement-file'

/** A statement comes in: for which account, from which file, and how that one is laid out. */
export const StatementImportPage = ({ params }: PageProps) => (
  <MoneySection page="money.import">
    <Page>
      <PageHeader title={translate('money.bank.import')} desc={translate('money.bank.import.desc')} />
      <ImportForm document={params.document} from={params.place} />
    </Page>
  </MoneySection>
)

interface ImportFormProps {
  document: string | undefined
  /** the account that it is from */
  from: string | undefined
}

function ImportForm({ document, from = '' }: ImportFormProps) {
  const { go } = useApp()
  const { data, error, reload } = useLoaded(() => rpc('acc.places.summary'), [], { seenAs: 'money:places' })
  // Holds only the wish. Starting from the account in the page's params, it may name one that is
  // closed, a cash box or not loaded yet, so the code below works with `place`, not with this id.
  const [chosen, setChosen] = useState(from)
  const [isCatchUp, setIsCatchUp] = useState(false)
  // Cash boxes and closed accounts are dropped. Until the summary is there the list is empty,
  // which lets the hooks below run with no place at all.
  const places = data?.places.filter(({ kind, closed_on }) => !isCashBox(kind) && !closed_on) ?? []
  // Worked out anew on each render, so a reload that drops the chosen account needs no reset. With
  // accounts a and b open, a chosen c falls back to a.
  const place = places.find(({ id }) => id === chosen) ?? places[0]
  // This hook and the next must stay above the early returns, since React needs the same hooks in
  // the same order on every render.
  const { file, preview, layout, setLayout, outcome, busy, pick, upload, again } = useStatementFile(place)
  useHandedOver(document, pick)

  // Loading is checked before the empty list, because `places` is empty in both cases and the
  // advice to add an account would otherwise flash up while the summary is on its way.
  if (!data) return <NotLoaded error={error} retry={reload} rows={5} />
  if (!places.length)
    return (
      <EmptyState
        compact
        title="No bank or wallet account yet"
        body="Add the account in Cash & bank first, then upload its statements here."
        action={<Button onClick={() => go('money.places')}>Cash & bank</Button>}
      />
    )
  // Quarantine has to be tested first, as the next line takes every outcome that is left for an
  // import.
  if (outcome?.status === 'quarantined') return <KeptAsideStatement id={outcome.import_id} />
  if (outcome) return <Imported outcome={outcome} onAgain={again} />

  // Asked only when a layout is open for checking. A table whose saved layout is known has none at
  // first, so it has no obstacle and can be imported straight away.
  const obstacle = layout && layoutObstacle(layout)
  const isCopied = preview?.kind === 'pdf' && canCopy(preview.pdf, place)
  // A table is ready when nothing stands in the way of its layout, a PDF when it was read or can
  // be copied. Without a preview this is undefined, which keeps the button disabled.
  const isReadable = preview && (preview.kind === 'table' ? !obstacle : preview.pdf.read || isCopied)
  // "Check the columns" sets the guessed layout under the saved name. From then on `layout` is
  // there, so the notice gives way to ColumnMapping and the obstacle check decides over the
  // button. The text beside the button shows the progress while busy and the obstacle otherwise.
  // The catch-up switch is read at the click, so it can still be changed after a file was chosen.
  return (
    <div className="grid grid-cols-1 gap-5">
      <TitledCard>
        <div className="grid gap-4 lg:grid-cols-2 lg:[&>p]:col-span-2">
          <div data-tour="import-place">
            <Field label={translate('money.bank.import.place')}>
              <FormSelect
                value={place?.id ?? ''}
                onChange={setChosen}
                options={places.map(({ id, name, number_last4 }) => [
                  id,
                  name + (number_last4 && ` ··${number_last4}`),
                ])}
              />
            </Field>
          </div>
          <div data-tour="import-file">
            <Field label={translate('money.bank.import.file')}>
              <FileChoice
                file={file}
                accept={STATEMENT_FILES}
                placeholder={translate('money.bank.import.drop')}
                onChoose={pick}
              />
            </Field>
          </div>
          <div data-tour="import-catchup" className="lg:col-span-2">
            <ToggleRow
              label={translate('money.bank.import.catchup')}
              hint="Older statements follow, so days missing before this one are not reported."
              on={isCatchUp}
              onChange={setIsCatchUp}
            />
          </div>
          {file && !preview && (
            <p role="status" className="flex items-center gap-2 text-muted text-sm">
              <Spinner /> Reading {file.name}…
            </p>
          )}
          {preview?.kind === 'table' && preview.saved && !layout && (
            <p className="flex flex-wrap items-center gap-2 text-sm">
              <Check className="size-4 text-good" aria-hidden="true" />
              {translate('money.bank.import.known', { name: preview.saved.name })}
              <LinkButton
                quiet
                onClick={() => setLayout({ ...preview.guess, name: preview.saved?.name ?? '' })}
              >
                Check the columns
              </LinkButton>
            </p>
          )}
        </div>
      </TitledCard>
      {preview?.kind === 'pdf' && <PdfCard pdf={preview.pdf} place={place} />}
      {preview?.kind === 'table' && layout && (
        <ColumnMapping preview={preview} layout={layout} onChange={setLayout} />
      )}
      {file && (
        <div data-tour="import-run" className="flex flex-wrap items-center gap-3">
          <Button disabled={busy || !isReadable} onClick={() => upload(isCatchUp)}>
            {busy ? <Spinner /> : isCopied && <VexoMark size={16} />}
            {isCopied ? 'Read it with Vexo and import' : translate('money.bank.import.go')}
          </Button>
          <p role="status" className="text-muted text-sm">
            {busy
              ? `${isCopied ? 'Vexo is reading the statement' : 'Importing'} and checking every row…`
              : obstacle}
          </p>
        </div>
      )}
      <UploadedStatements />
    </div>
  )
}

function Imported({ outcome, onAgain }: { outcome: ImportOutcome; onAgain(): void }) {
  const { go } = useApp()
  // The counts and the period come from the upload's own answer and stay as they are while the
  // progress below changes.
  const { import_id, new_lines, dup_lines, period, balance_source } = outcome
  const { state, refusal } = useFollowed<StatementProgress>(outcome, async () => {
    const progress = await rpc('acc.import.progress', import_id)
    // The notes of the upload are added to every progress answer, or they would be lost as soon as
    // one took the outcome's place. Progress notes [x] and outcome notes [y] give [x, y].
    return { ...progress, notes: [...progress.notes, ...outcome.notes] }
  })
  const { coming, notes } = state
  // While `coming` is set, the heading says that the import is running and the steps are shown.
  // The sentence for a single new line is written out, and 0 or 2 and more go through the
  // translated one.
  return (
    <TitledCard>
      <div className="grid justify-items-start gap-3">
        <p className="flex items-center gap-2 font-semibold text-base">
          {coming ? <Spinner /> : <Check className="size-5 text-good" aria-hidden="true" />}
          {coming ? 'Importing' : translate('money.bank.import.ok')}
        </p>
        {coming && <StepsDone {...coming} unit="lines" refusal={refusal} />}
        <p className="text-sm">
          {new_lines === 1
            ? `1 new line, ${dup_lines} already here.`
            : translate('money.bank.import.okBody', { n: new_lines, d: dup_lines })}{' '}
          {periodText(period.from, period.to)}
        </p>
        {balance_source === 'typed' && <Badge tone="info">{translate('money.bank.import.typed')}</Badge>}
        {notes.map(note => (
          <p key={note} className="text-muted text-sm">
            {note}
          </p>
        ))}
        <div className="flex flex-wrap gap-2">
          <Button variant="outline" onClick={onAgain}>
            {translate('money.bank.import.another')}
          </Button>
          <Button onClick={() => go('money.review')}>{translate('money.bank.import.sortNow')}</Button>
        </div>
      </div>
    </TitledCard>
  )
}
