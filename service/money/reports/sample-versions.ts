import { monthEnd, monthStart, todayBd } from '../../../model/dates'
import type { SampleStep } from '../../kernel/sample'

const ACCOUNTS = 'rafiqul@padma.example'

/** What the accounts desk kept of last month. */
export const savedVersions: SampleStep = {
  key: 'money.versions',
  async run({ call, now }) {
    const today = todayBd(now)
    const [from, to] = [monthStart(today, -1), monthEnd(today, -1)]
    const at = `${today}T09:15:00+06:00`
    await call(ACCOUNTS, at, 'acc.snapshot.publish', 'fs', { to })
    await call(ACCOUNTS, at, 'acc.snapshot.publish', 'pl', { from, to })
  },
}
