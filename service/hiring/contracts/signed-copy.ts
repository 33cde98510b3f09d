/*
 * Turns the paper that somebody accepted into a PDF, and finds the way back from such a PDF to the
 * application. The job works in two steps: prepare renders and receives the file, then run files
 * it, stores the document's id in the acceptance and sends the mail. That id is what
 * applicationOfCopy searches by.
 */
import { todayBd } from '../../../model/dates'
import { withAcceptance } from '../../../model/hiring/contract-paper'
import type { Paper } from '../../../model/papers/paper'
import { fileDocument, ownFile } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { receiveFile } from '../../kernel/files/receive-file'
import { job } from '../../kernel/job'
import { isGuarded, mail } from '../../kernel/mail'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { People } from '../../people'
import { Applications } from '../applications/applications'
import { SentContracts } from './sent-contracts'

/** Writes what somebody accepted as a PDF, files it in their record and mails it to them, also if it was taken back since. */
export const signedCopy = job<{ id: string }, Awaited<ReturnType<typeof receiveFile>> | undefined>(
  'hiring.signedCopy',
  {
    async prepare(call, { id }) {
      const { name, accepted } = call.records(SentContracts).need(id)
      // Without a sealed paper there is nothing to print; run then finds nothing prepared and
      // neither files nor mails.
      if (!accepted?.paper) return undefined
      // Read from the sealed paper and not from the contract's doc and values, so the PDF shows
      // what was on screen at acceptance.
      const paper: Paper = JSON.parse(call.unseal(accepted.paper))
      const signed = withAcceptance(paper, accepted.name, accepted)
      return receiveFile(call, await paperPdf(signed, `${name} - ${accepted.name}`, call.now))
    },
    run(call, { id }) {
      const { name, personId, accepted, withdrawn } = call.records(SentContracts).need(id)
      if (!accepted || !call.prepared) return
      // withdrawContract can take back a document only once its id is stored. If the withdrawal
      // came before this step, the copy has to be filed as withdrawn right here.
      const { id: document, file } = fileDocument(call, {
        ...ownFile(call, call.prepared),
        ...{ title: name, type: 'contract', personId, module: 'hiring', issued: todayBd(call.now) },
        ...(withdrawn && {
          status: 'withdrawn',
          withdrawn: { by: withdrawn.by, at: withdrawn.at, why: withdrawn.reason },
        }),
      })
      call.records(SentContracts).change(id, { accepted: { ...accepted, document } })
      const { email } = call.records(People).need(personId)
      const company = companyDetails(call).name
      // Decides on the wording and the attachment together, so a guarded address gets no file and
      // no sentence that promises one.
      const carriesFile = !isGuarded(call, email)
      const attached = carriesFile && 'Your signed copy is attached.'
      const kept = withdrawn
        ? `${company} has taken it back since. What you signed is kept on record.`
        : `You ${carriesFile ? 'also find it' : 'find your signed copy'} among your documents once you have joined.`
      mail(call, {
        to: email,
        subject: `Your signed copy: ${name}`,
        lines: [
          `Thank you for accepting ${name} with ${company}.`,
          [attached, kept].filter(Boolean).join(' '),
        ],
        ...(carriesFile && { file }),
      })
    },
  },
)

/** The application of whoever signed it. */
export function applicationOfCopy(call: ReadCall, document: string, person: string) {
  const signed = call.records(SentContracts).find({ personId: person })
  const { application: id = '' } = signed.find(({ accepted }) => accepted?.document === document) ?? {}
  // A link comes back only if the application is found through what this caller sees.
  return call.seen(Applications).get(id) && { page: 'hiring.candidate', params: { id } }
}
