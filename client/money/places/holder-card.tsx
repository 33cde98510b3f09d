/*
 * Lists the accounts a user holds for the company and lets them confirm each balance and set
 * consent. One load through acc.holder.mine feeds all the rows, and its reload is passed down as
 * onDone. A confirmation or a consent change saves first and then reloads, so the new state comes
 * from the server and not from local edits.
 */
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import type { HeldAccount } from '../../../model/money/place'
import type { ProfilePartProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'
import { useArrival } from '../../ui/together'
import { MoneyAmount } from '../kit/money-amount'
import { ConsentSwitches } from './consent-switches'

/** Somebody's own account that company money passes through, as they alone see it. */
export const HolderCard = ({ isOwn }: ProfilePartProps) => (isOwn ? <OwnAccounts /> : null)

/**
 * Renders nothing while loading, after a failed first load or when the user holds no account, so
 * the card never stands empty.
 */
export function OwnAccounts() {
  const { data, error, reload } = useLoaded(() => rpc('acc.holder.mine'))
  // An error counts as arrival just as data does. The call stays above the early return because
  // hooks must run on every render.
  useArrival(Boolean(data || error))
  if (!data?.items.length) return null
  return (
    <TitledCard title={translate('holder.title')} info={<InfoTip>{translate('holder.info')}</InfoTip>}>
      <ul className="divide-y divide-line">
        {data.items.map(account => (
          <HolderAccountRow key={account.id} account={account} onDone={reload} />
        ))}
      </ul>
    </TitledCard>
  )
}

/**
 * The balance after conversions is hidden only when it is null; a value of 0 is still shown.
 */
function HolderAccountRow({ account, onDone }: { account: HeldAccount; onDone(): void }) {
  const { id, name, last4, day, balance_p, after_conversions_p, last_confirmed, consent } = account
  const { busy, step } = useStep()
  // Confirmed means confirmed for the very day the balance is given for. An earlier confirmation
  // is still named in the text, but leaves the button active; with no confirmation at all the
  // comparison is false.
  const isConfirmed = last_confirmed?.as_of === day
  const confirm = () =>
    step('confirm', async () => {
      // Sends the day that came with the balance, not the browser's today, so the holder confirms
      // the figure they were shown.
      await rpc('acc.place.confirm', id, day)
      toast.success(translate('holder.confirmed'))
      onDone()
    })
  return (
    <li className="flex flex-wrap items-center gap-3 py-3 text-sm">
      <span className="min-w-0 grow">
        {name}
        {last4 && ` ••${last4}`}
        <span className="block text-compact text-muted">
          {translate('holder.books', { day: shortDay(day) })} <MoneyAmount p={balance_p} decimals={2} />
          {after_conversions_p !== null && (
            <>
              {' · '}
              {translate('holder.afterConversions')} <MoneyAmount p={after_conversions_p} decimals={2} /> (
              {translate('holder.converted')})
            </>
          )}
          {last_confirmed &&
            ` · ${translate('holder.last', { day: shortDay(last_confirmed.as_of), who: last_confirmed.by_name })}`}
        </span>
      </span>
      <Button
        size="sm"
        variant={isConfirmed ? 'outline' : 'default'}
        disabled={isConfirmed || Boolean(busy)}
        onClick={confirm}
      >
        {translate(isConfirmed ? 'holder.confirmedToday' : 'holder.confirm')}
      </Button>
      <div className="w-full">
        <ConsentSwitches place={id} consent={consent} onDone={onDone} />
      </div>
    </li>
  )
}
