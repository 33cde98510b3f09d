import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { Button } from '../../../ui/button'
import { FormTextArea } from '../../../ui/form/form-entries'
import { InfoPopover } from '../../../ui/form/info-popover'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { type PastedRows, parsePastedRows } from './parse-pasted-rows'
import { PASTE_TOUR } from './paste-tour'

interface PasteSheetProps {
  open: boolean
  title: string
  /** which columns, and what becomes of a row that is there already */
  columns: ReactNode
  label: string
  /** takes the rows in and answers what it did, such as "Added 2, updated 1" */
  onPaste(rows: PastedRows['rows']): string
  /** what is left to do, such as "Check them, then save." */
  then: string
  onClose(): void
}

/** Takes in rows copied from a spreadsheet. */
export function PasteSheet({ open, title, columns, label, onPaste, then, onClose }: PasteSheetProps) {
  const [text, setText] = useState('')
  const close = () => {
    setText('')
    onClose()
  }
  function paste() {
    const { rows, nameless, tooLong } = parsePastedRows(text)
    if (tooLong.length)
      return void toast.error(
        `Line ${tooLong.join(', ')} has too many columns. Copy the cells straight from Excel, so that commas in amounts don't split them.`,
      )
    if (!rows.length)
      return void toast('No rows found. Copy them straight from Excel, with the name in the first column.')
    const skipped = nameless.length ? `. Skipped line ${nameless.join(', ')} (no name)` : ''
    toast.success(`${onPaste(rows)}${skipped}. ${then}`)
    close()
  }
  return (
    <PanelSheet
      open={open}
      onClose={close}
      title={title}
      tour={PASTE_TOUR}
      desc={
        <span className="flex items-center gap-1">
          Columns in the eTDS order.
          <InfoPopover label="Which columns">{columns}</InfoPopover>
        </span>
      }
    >
      <div className="grid gap-4 pt-5">
        <FormTextArea
          data-tour="paste-area"
          aria-label="Rows from Excel"
          placeholder="Paste here"
          rows={12}
          autoFocus
          value={text}
          onChange={setText}
        />
        <Button data-tour="paste-go" disabled={!text.trim()} onClick={paste}>
          {label}
        </Button>
      </div>
    </PanelSheet>
  )
}
