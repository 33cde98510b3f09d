/*
 * Explains why the rows of a PDF weren't found and what can be done instead: let a model copy
 * them, use the bank's export, or store the file as proof. The note and `canCopy` both rely on
 * `copyObstacle`, so what the note offers and what callers allow agree.
 */
import { useState } from 'react'
import { OWN_STATEMENT } from '../../../model/money/bank-reading'
import type { PdfPreview } from '../../../model/money/bank-statement'
import type { MoneyPlace } from '../../../model/money/place'
import { LinkButton } from '../../ui/form/link-button'
import { NoteBox } from '../../ui/note-box'
import { StatementUploadDialog } from '../close/statement-upload-dialog'

type Unread = Extract<PdfPreview, { read: false }>

interface UnreadPdfProps {
  pdf: Unread
  place: MoneyPlace | undefined
}

/** A PDF whose rows nobody found: a model may copy them, and it still proves its month. */
export function UnreadPdf({ pdf, place }: UnreadPdfProps) {
  const [storing, setStoring] = useState(false)
  const { why, model } = pdf
  const obstacle = copyObstacle(pdf, place)
  return (
    <NoteBox>
      <p>
        {why}{' '}
        {model && !obstacle && (
          <>
            Vexo can read it: it only copies the rows; every figure is then checked against the statement's
            own opening, running and closing balances before anything is imported.{' '}
            {model.scan
              ? 'A scan is read from the page images, which show the account number.'
              : 'Account and phone numbers are hidden from it.'}
          </>
        )}
        {model && obstacle}
      </p>
      {model && (
        <p className="mt-2">
          The CSV or Excel export of the bank's portal is read without it.{' '}
          {place && <LinkButton onClick={() => setStoring(true)}>Store it as proof of its month</LinkButton>}
        </p>
      )}
      {place && <StatementUploadDialog place={place} open={storing} onClose={() => setStoring(false)} />}
    </NoteBox>
  )
}

/**
 * The order counts. `!pdf.read` narrows the type to what `copyObstacle` takes, and the model has
 * to be checked by itself, because without one `copyObstacle` may answer undefined, which
 * otherwise means that nothing stands in the way.
 */
export const canCopy = (pdf: PdfPreview, place: MoneyPlace | undefined) =>
  !pdf.read && Boolean(pdf.model) && !copyObstacle(pdf, place)

/**
 * A personal place is an obstacle whatever the model says; elsewhere the model's own reason
 * counts.
 */
const copyObstacle = ({ model }: Unread, place: MoneyPlace | undefined) =>
  place?.kind === 'personal' ? OWN_STATEMENT : model?.why
