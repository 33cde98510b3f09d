/*
 * Lists the papers the books still lack and offers two ways to get each one: add a file now, or
 * ask somebody for it. One hidden file picker and one dialog serve all rows, so state remembers
 * which paper each of them is working for. Adding stores the file, links it to the paper's key and
 * reloads the list. The dialog reloads it through onDone.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { DocumentGap } from '../../../model/money/papers'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { useStep } from '../../ui/form/use-saving'
import { Card, Row, Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { MoneyAmount } from '../kit/money-amount'
import { AskForDocumentDialog } from './ask-for-document-dialog'

const FIRST = 5
const PAPER_FILES = 'application/pdf,image/png,image/jpeg,image/webp,.csv,.xlsx'

/** Papers that the books need and nobody has added, each with the ways to get it. */
export function MissingDocuments() {
  const { data, error, reload } = useLoaded(() => rpc('acc.docs.gaps.list'), [], { seenAs: 'money:gaps' })
  const { busy, step } = useStep()
  const [adding, setAdding] = useState<DocumentGap>()
  const [asking, setAsking] = useState<DocumentGap>()
  const [isWhole, setWhole] = useState(false)
  // The key of the gap does double duty: it is the record that the file is linked to, and the name
  // of the running step. That lets one row say "Adding…" while the buttons of all rows are
  // disabled.
  const add = ({ key }: DocumentGap, file: File) =>
    step(key, async () => {
      // The link is made inside the callback of saveWithFile, which supplies what is sent as the
      // document. A failure skips the message and the reload.
      await saveWithFile(file, sent => rpc('acc.docs.link', key, sent))
      toast.success('Added and linked.')
      void reload()
    })
  // The picker hands over only a file, so the paper it is meant for comes from adding. Without one
  // nothing is saved.
  const { pick, picker } = useFilePicker(PAPER_FILES, file => adding && add(adding, file))
  if (!data) return <NotLoaded error={error} retry={reload} rows={2} compact />
  // can.ask governs both buttons of a row. Adding also needs can_add, and asking is left out for a
  // holder_only paper with nobody in who.
  const { items, can } = data
  // With 12 gaps, 5 rows are shown and the last row offers 7 more. The count beside the title
  // stays at 12.
  const shown = isWhole ? items : items.slice(0, FIRST)
  return (
    <Section title="Missing documents" aside={items.length > 0 && items.length}>
      {items.length ? (
        <Card>
          {shown.map(paper => (
            <Row key={paper.key} className="flex-wrap gap-y-2">
              <span className="min-w-0 grow basis-60 text-sm">
                <span className="line-clamp-2">{paper.title}</span>
                <span className="block text-compact text-muted">
                  {[paper.why, ...askedText(paper)].join(' · ')}
                </span>
              </span>
              {paper.amount_p !== undefined && <MoneyAmount p={paper.amount_p} />}
              {can.ask && (
                <span className="flex gap-2">
                  {paper.can_add && (
                    <Button
                      size="sm"
                      variant="outline"
                      disabled={Boolean(busy)}
                      aria-label={`Add it: ${paper.title}`}
                      onClick={() => {
                        // The paper must be remembered before the picker opens, because the chosen
                        // file arrives later and doesn't say which row it belongs to.
                        setAdding(paper)
                        pick()
                      }}
                    >
                      {busy === paper.key ? 'Adding…' : 'Add it'}
                    </Button>
                  )}
                  {(!paper.holder_only || paper.who.length > 0) && (
                    <Button
                      size="sm"
                      variant="ghost"
                      disabled={Boolean(busy)}
                      aria-label={`Ask someone for ${paper.title}`}
                      onClick={() => setAsking(paper)}
                    >
                      Ask someone
                    </Button>
                  )}
                </span>
              )}
            </Row>
          ))}
          {shown.length < items.length && (
            <Row onClick={() => setWhole(true)} className="text-muted text-sm">
              Show {items.length - shown.length} more
            </Row>
          )}
        </Card>
      ) : (
        <EmptyState
          compact
          title="Nothing missing"
          body="Every statement month, receipt above the threshold and founder-money paper is in."
        />
      )}
      {picker}
      <AskForDocumentDialog paper={asking} onClose={() => setAsking(undefined)} onDone={reload} />
    </Section>
  )
}

/**
 * Returns a list of one text or none, to be spread after the reason. With nobody asked the joined
 * line is just the reason, with no separator left hanging.
 */
const askedText = ({ asked }: DocumentGap) =>
  asked.length ? [`asked ${asked.map(({ person_name }) => person_name).join(', ')}`] : []
