// Ten years of ten thousand people: 1.2 million salary lines, 500,000 entries with their bank lines, 300,000 documents,
// 100,000 work items and 50,000 letters.
import { openSample, openService } from '../../sample-service.mjs'
import { fillBooks } from './books.mjs'
import { openFiller } from './filler.mjs'
import { fillDocuments, fillLetters, fillNotices } from './papers.mjs'
import { fillPeople, fillSalaries } from './people.mjs'
import { fillWork } from './work.mjs'

export async function openTenYears(port, data) {
  const sample = await openSample(port, data)
  await sample.close()
  const filler = openFiller(data)
  const write = work => filler.db.transaction(work)()
  const people = write(() => fillPeople(filler))
  const paid = write(() => fillSalaries(filler, people))
  const withBill = write(() => fillBooks(filler, paid))
  write(() => fillDocuments(filler, people, withBill))
  write(() => fillLetters(filler, people))
  write(() => fillNotices(filler, people))
  write(() => fillWork(filler))
  // a small company, as it was until now, counts its weeks once a day at most; one of this size every ten minutes
  filler.db.prepare("UPDATE job SET due = ? WHERE name = 'time.save_weeks'").run(new Date().toISOString())
  filler.close()
  return openService(port, data)
}
