import { afterEach, beforeEach, expect, test } from 'vitest'
import { outcome } from '../../testing'
import { type FilingCompany, openFilingCompany } from '../testing'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
  await company.addTask({ rid: 'OB-002', t: 'Pay the salary tax · Nov 2026' })
  await company.addTask({ rid: 'OB-007', t: 'Pay tax deducted from suppliers and rent · Nov 2026' })
})
afterEach(() => company.close())

const upload = async (text: string) => {
  const file = { name: 'scan.txt', mime: 'text/plain', b64: Buffer.from(text).toString('base64') }
  const added = await company.owner.rpc('documents.upload', file)
  const id = 'id' in added ? added.id : ''
  await company.pass({ minutes: 1 })
  await company.owner.rpc('documents.accept', [id])
  return id
}

const linksOf = async (id: string) =>
  (await company.owner.rpc('documents.get', id)).links.map(({ kind, label }) => [kind, label])

test.each([
  [
    'Treasury challan\nTax kept from salaries for the month of November 2026\nChallan No. T-991\nTotal Tk 9,000.00',
    'Pay the salary tax · Nov 2026',
  ],
  [
    'Treasury challan\nTax kept from suppliers and rent for the month of November 2026\nTotal Tk 9,000.00',
    'Pay tax deducted from suppliers and rent · Nov 2026',
  ],
  ['Treasury challan\nfor the month of November 2026\nTotal Tk 9,000.00', undefined],
  ['Treasury challan\nTax kept from salaries for the month of November 2019\nTotal Tk 9,000.00', undefined],
])('a paper goes to the task whose period it names: %s', async (text, task) => {
  expect(await linksOf(await upload(text))).toEqual(task ? [['comp_task', task]] : [])
})

test('what was linked to a task by itself comes off it again, and stays in Documents', async () => {
  const id = await upload('Treasury challan\nTax kept from salaries for the month of November 2026\nTk 9,000')
  const shown = async () => (await company.owner.rpc('documents.router.list')).filed
  const [placed] = (await shown()).filter(({ target }) => target === 'compliance')
  expect(placed).toMatchObject({ docId: id, area: 'Compliance', status: 'filed', can: true })
  const [file] = (await company.boot('ayesha')).files ?? []
  expect(file).toMatchObject({ name: 'scan.txt' })
  expect(await outcome(company.as('rafi').rpc('documents.router.undo', placed?.id ?? ''))).toBe('notfound')
  await company.owner.rpc('documents.router.undo', placed?.id ?? '')
  expect(await linksOf(id)).toEqual([])
  expect((await company.owner.rpc('documents.get', id)).status).toBe('filed')
  expect((await shown()).find(one => one.id === placed?.id)?.status).toBe('undone')

  // whoever puts it back on the task links it anew
  await company.owner.rpc('legacy:apiKxFileRestore', file?.id ?? '')
  expect(await linksOf(id)).toEqual([['comp_task', 'Pay the salary tax · Nov 2026']])
})
