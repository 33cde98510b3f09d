import { todayBd } from '../../../model/dates'
import { withAcceptance } from '../../../model/hiring/contract-paper'
import type { Paper } from '../../../model/papers/paper'
import { fileDocument, ownFile } from '../../documents'
import { companyDetails } from '../../kernel/company-details'
import { receiveFile } from '../../kernel/files/receive-file'
import { job } from '../../kernel/job'
import { isGuarded, mail } from '../../kernel/mail'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { People } from '../../people'
import { SentContracts } from './sent-contracts'

/** Writes what somebody accepted as a PDF, files it in their record and mails it to them. */
export const signedCopy = job<{ id: string }, Awaited<ReturnType<typeof receiveFile>> | undefined>(
  'hiring.signedCopy',
  {
    async prepare(call, { id }) {
      const { name, accepted } = call.records(SentContracts).need(id)
      if (!accepted?.paper) return undefined
      const paper: Paper = JSON.parse(call.unseal(accepted.paper))
      const signed = withAcceptance(paper, accepted.name, accepted)
      return receiveFile(call, await paperPdf(signed, `${name} - ${accepted.name}`, call.now))
    },
    run(call, { id }) {
      const { name, personId, accepted, state } = call.records(SentContracts).need(id)
      if (!accepted || !call.prepared || state === 'withdrawn') return
      const { id: document, file } = fileDocument(call, {
        ...ownFile(call, call.prepared),
        ...{ title: name, type: 'contract', personId, module: 'hiring', issued: todayBd(call.now) },
      })
      call.records(SentContracts).change(id, { accepted: { ...accepted, document } })
      const { email } = call.records(People).need(personId)
      const company = companyDetails(call).name
      const carriesFile = !isGuarded(call, email)
      mail(call, {
        to: email,
        subject: `Your signed copy: ${name}`,
        lines: [
          `Thank you for accepting ${name} with ${company}.`,
          carriesFile
            ? 'Your signed copy is attached. You also find it among your documents once you have joined.'
            : 'You find your signed copy among your documents once you have joined.',
        ],
        ...(carriesFile && { file }),
      })
    },
  },
)
