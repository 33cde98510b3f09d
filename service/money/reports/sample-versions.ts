import { monthEnd, monthStart, todayBd } from '../../../model/dates'
import type { SampleStep } from '../../kernel/sample'

const ACCOUNTS = 'rafiqul@padma.example'

/** What the accounts desk kept of last month, and of the books for its auditor. */
export const savedVersions: SampleStep = {
  key: 'money.versions',
  async run({ call, now }) {
    const today = todayBd(now)
    const [from, to] = [monthStart(today, -1), monthEnd(today, -1)]
    await call(ACCOUNTS, now, 'acc.snapshot.publish', 'fs', { to })
    await call(ACCOUNTS, now, 'acc.snapshot.publish', 'pl', { from, to })
    await call(ACCOUNTS, now, 'acc.folder.make')
  },
}
