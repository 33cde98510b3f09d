/*
 * Turns the list of applications that the caller asks for into a CSV or PDF file. Both forms share
 * the same rows: allRows gathers the pages of applicationPage, and rowOf turns each application
 * into cells. Only the PDF has a limit, checked by count before the rows are read.
 */
import { CSV_MARK, csvText } from '../../../model/csv'
import { dayOfMoment, todayBd } from '../../../model/dates'
import { APPLICANT_SOURCES, APPLICATION_STATES, type Application } from '../../../model/hiring/application'
import type { ApplicationsAsked } from '../../../model/hiring/application-methods'
import type { FileData } from '../../../model/kernel/files'
import { LONGEST_PAGE } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import { drawReport } from '../../kernel/pdf/report'
import { TOO_LONG } from '../../kernel/pdf/table'
import { refuse } from '../../kernel/refusal'
import { Jobs } from '../jobs/jobs'
import { applicationCounts, applicationPage } from './application-list'

/**
 * Headings and cells meet only by position, twelve of each, so a column added or moved here needs
 * the same change in rowOf.
 */
const COLUMNS = [
  ...['ID', 'Name', 'Email', 'Phone', 'Job', 'Source', 'Status', 'Stage'],
  ...['Auto score', 'Review score', 'Started', 'Sent'],
]
/** More are for a spreadsheet. */
const MOST_ON_PAPER = 2000

/** The caller's list as a file, in its order. */
export async function applicationFile(
  call: ReadCall,
  asked: ApplicationsAsked,
  format: 'csv' | 'pdf',
): Promise<FileData> {
  // Exactly 2000 still pass; 2001 are refused.
  if (format === 'pdf' && applicationCounts(call, asked).total > MOST_ON_PAPER) refuse(TOO_LONG)
  const rows = allRows(call, asked).map(rowOf)
  if (format === 'csv') {
    const text = CSV_MARK + csvText([COLUMNS, ...rows])
    return { name: 'candidates.csv', mime: 'text/csv', b64: Buffer.from(text).toString('base64') }
  }
  // Without a job in the filter, or with one that isn't found among those seen, the report has no
  // subtitle.
  const job = asked.job && call.seen(Jobs).get(asked.job)
  const report = {
    kind: 'hiring.candidates',
    period: todayBd(call.now),
    ...(job && { subtitle: job.title }),
    tables: [{ key: '', columns: COLUMNS, rows }],
  }
  return drawReport(call, report, 'Candidates')
}

function allRows(call: ReadCall, asked: ApplicationsAsked) {
  const rows: Application[] = []
  let after: string | undefined
  do {
    // The place and the length come after the spread, so nothing in asked can replace them. A page
    // without next ends the loop.
    const { items, next } = applicationPage(call, { ...asked, after, limit: LONGEST_PAGE })
    rows.push(...items)
    after = next
  } while (after)
  return rows
}

const rowOf = ({ id, name, email, phone, jobTitle, source, status, stage, ...rest }: Application) => [
  ...[id, name, email, phone, jobTitle, APPLICANT_SOURCES[source].label, APPLICATION_STATES[status], stage],
  ...[rest.autoScore, rest.reviewScore, dayOfMoment(rest.startedAt), dayOfMoment(rest.submittedAt)],
]
