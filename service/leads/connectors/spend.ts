/*
 * Reads daily ad spend from the connected Meta account and stores it in taka. fetchSpend asks the
 * platform for whole weeks up to yesterday, and keepSpend converts the days and writes them only
 * if none failed. The job readSpend does this each morning, and a manual sync goes through the
 * same two steps. The connection's lastOk sets where reading starts, so a gap after a dead token
 * is filled by the next good read.
 */
import { addDays, dayOfMoment, todayBd, weekStart } from '../../../model/dates'
import type { AdConnection, ConnectorSyncAnswer } from '../../../model/leads/connections'
import { workWeekOf } from '../../../model/leads/work-week'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Connections, connect, connectionTo, disconnect, noteRun } from '../../kernel/connections'
import { job } from '../../kernel/job'
import { nextMorning } from '../../kernel/next-morning'
import { refuse } from '../../kernel/refusal'
import { rateOn } from '../../money'
import { keepSpendOf, takeSpend } from '../ads/ad-spend'
import { priceSettings } from '../prices/price-settings'
import { adPlatform, PlatformFault, type SpendOfDay, spendSince } from './ad-platform'
import { tellOfFailure } from './tell-of-failure'

export function adConnection(call: ReadCall): AdConnection {
  const known = connectionTo(call, 'meta')
  return {
    ...{ connected: known !== undefined, lastError: known?.lastError ?? '' },
    ...{ account: known?.of.account ?? '', tokenEnd: known?.tokenEnd ?? '', lastSync: known?.lastOk ?? '' },
  }
}

export function connectAds(call: ChangeCall, account: string, token: string) {
  const { of, lastOk = '' } = connectionTo(call, 'meta') ?? {}
  // On a first connect there is no old account, so this is false. Only for the same account is
  // lastOk put back below; the last success of another account says nothing about this one.
  const isSame = of?.account === account
  if (!isSame) keepSpendOf(call, of?.account)
  if (!connect(call, 'meta', { account }, token)) refuse('Paste the token as well.')
  // what was spent while the last token was dead is still to be read
  if (isSame) call.records(Connections).change('meta', { lastOk })
  call.later(readSpend, null, { at: nextMorning(call.now), key: 'daily' })
}

export function disconnectAds(call: ChangeCall) {
  // Comes before disconnect, as the account id is read from the connection that disconnect takes
  // away.
  keepSpendOf(call, connectionTo(call, 'meta')?.of.account)
  disconnect(call, 'meta')
  call.touch('leads')
}

interface SpendRead {
  account: string
  from: string
  currency: string
  days: SpendOfDay[]
  error: string
}

/** With the token of the company; what went wrong is said in the answer, and stands on the card. */
export async function fetchSpend(call: ReadCall): Promise<SpendRead> {
  const { account, platform, lastOk } = platformOf(call)
  const today = todayBd(call.now)
  // whole weeks, as each takes the place of what was known of it
  const from = weekStart(
    spendSince(lastOk ? dayOfMoment(lastOk) : today),
    workWeekOf(priceSettings(call).offDays).start,
  )
  try {
    const { currency } = await platform.account(account)
    // Ends yesterday, as today's spend is still growing.
    const days = await platform.spend(account, from, addDays(today, -1))
    return { account, from, currency, days, error: '' }
  } catch (fault) {
    if (!(fault instanceof PlatformFault)) throw fault
    // The error goes along with empty days, so keepSpend can note the failed run; other faults are
    // thrown on.
    return { account, from, currency: '', days: [], error: fault.message }
  }
}

export async function testAds(call: ReadCall) {
  const { account, platform } = platformOf(call)
  // Unlike fetchSpend, the test refuses on any fault, since somebody is waiting for the answer and
  // no run is noted.
  const { name, currency, account_status } = await platform
    .account(account)
    .catch((fault: Error) => refuse(fault instanceof PlatformFault ? fault.message : 'Meta didn’t answer.'))
  return { name, currency, status: account_status === 1 ? 'active' : 'not active' }
}

function platformOf(call: ReadCall) {
  const { token, of, lastOk } = connectionTo(call, 'meta') ?? refuse('Connect Meta Ads first.')
  return {
    ...{ account: of.account ?? '', lastOk },
    platform: adPlatform(call.office.settings.adPlatform, call.unseal(token)),
  }
}

/** Writes what was read into Ad spend, in taka; answers what to tell whoever asked for it. */
export function keepSpend(call: ChangeCall, read: SpendRead): ConnectorSyncAnswer<AdConnection> {
  const { account, from, currency, days } = read
  const inTaka = days.flatMap(({ day, campaign, platform, spend }) => {
    // With no rate for the day, Number(undefined) is NaN, which is falsy, so the day is dropped.
    // At a rate of 120, a spend of 50 becomes 6,000 taka.
    const rate = currency === 'BDT' ? 1 : Number(rateOn(call, currency, day)?.rate)
    return rate ? [{ day, ad: campaign, taka: spend * rate, source: sourceOf(platform) }] : []
  })
  // Fewer days out than in means that a rate was missing. That counts as an error for the whole
  // read.
  const error =
    read.error ||
    (inTaka.length < days.length
      ? `The account counts in ${currency}, and Money has no rate for some of these days. Add one there, then pull again.`
      : '')
  // All or nothing: storing the days that did have a rate would leave weeks that look complete but
  // are too low.
  if (!error) takeSpend(call, { account, from }, inTaka)
  // Must be read before noteRun, as the notice needs the run before this one.
  const { lastRun = '' } = connectionTo(call, 'meta') ?? {}
  noteRun(call, 'meta', { error })
  tellOfFailure(call, 'meta', {
    ...{ event: 'leads.ads', text: 'No ad spend comes in from Meta', runBefore: lastRun },
  })
  const { start } = workWeekOf(priceSettings(call).offDays)
  // Counts the weeks with spend, not the weeks asked for: days in two different weeks give 2,
  // however many campaigns they hold.
  const weeks = new Set(days.map(({ day }) => weekStart(day, start))).size
  const came = weeks
    ? `Spend of ${plural(weeks, 'week')} is in.`
    : 'Nothing was spent in the last four weeks.'
  return { status: adConnection(call), message: error || came }
}

const sourceOf = (platform: string) => (platform === 'instagram' ? 'Instagram ads' : 'Facebook ads')

export const readSpend = job<null, SpendRead | undefined>('leads.readSpend', {
  prepare: async call => (connectionTo(call, 'meta') ? fetchSpend(call) : undefined),
  run(call) {
    // Without a connection the job ends here and isn't queued again; connectAds starts it anew.
    if (!call.prepared || !connectionTo(call, 'meta')) return
    keepSpend(call, call.prepared)
    call.later(readSpend, null, { at: nextMorning(call.now), key: 'daily' })
  },
})
