/*
 * Draws a warning as a PDF from the sender's input, before a record of it exists. The company, the
 * person and the sender come from the call, and nothing is written to the store; keeping the file
 * is left to the caller.
 */
import { longDayText, todayBd } from '../../../model/dates'
import { type NewWarning, WARNING_LEVELS, WARNING_TOPICS } from '../../../model/time/warnings'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { INK, openPdf, pdfFile, write } from '../../kernel/pdf/document'
import { everyone } from '../../people'

/** The letter that is mailed, kept and acknowledged. */
export function drawWarning(call: ReadCall, { personId, level, topic, reason, facts, period }: NewWarning) {
  const { byId } = everyone(call)
  const person = byId.get(personId)
  const { title } = WARNING_LEVELS[level]
  const pdf = openPdf({ title, now: call.now })
  pdf.page.margins = { top: 64, bottom: 64, left: 64, right: 64 }
  pdf.x = 64
  pdf.y = 64
  write(pdf, 12, INK.strong, 'bold').text(companyDetails(call).name)
  write(pdf, 10, INK.soft)
    .text(longDayText(todayBd(call.now)))
    .moveDown(2)
  // An id without a person would leave a blank line here instead of failing, so whoever calls this
  // checks the id first.
  write(pdf, 11).text(person?.name ?? '')
  if (person?.jobTitle) write(pdf, 10, INK.soft).text(person.jobTitle)
  pdf.moveDown(1.5)
  write(pdf, 17, INK.strong, 'bold').text(title)
  // A missing or empty period is dropped together with its separator, so the line is then the
  // topic alone.
  write(pdf, 10, INK.soft).text([WARNING_TOPICS[topic], period].filter(Boolean).join(' · ')).moveDown(1.5)
  write(pdf, 11).text(reason, { lineGap: 3 }).moveDown()
  // Without facts the heading goes too.
  if (facts.length) {
    write(pdf, 11, INK.strong, 'bold').text('The facts').moveDown(0.4)
    write(pdf, 10.5).list(facts, { bulletRadius: 1.5, lineGap: 3 }).moveDown()
  }
  write(pdf, 10.5)
    .text(
      'You can read this letter on your profile, acknowledge it there and add your side. Acknowledging says that you have read it, not that you agree.',
      { lineGap: 3 },
    )
    .moveDown(3)
  write(pdf, 11).text(call.me.name)
  return pdfFile(pdf, `${title} ${person?.name ?? ''}`)
}
