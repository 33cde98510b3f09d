/*
 * Draws the chips that choose where a post goes, one for each account on offer and a fixed one for
 * Reddit. It holds no state: a click hands the changed list to onChange, and the chips follow the
 * targets that come back as props.
 */
import { Check } from 'lucide-react'
import type { SocialBoot } from '../../../model/social/methods'
import { toggled } from '../../core/toggled'
import { FilterChip } from '../../ui/form/filter-chip'
import { AccountAvatar } from '../kit/account-avatar'
import { NetworkMark } from '../kit/network-mark'

interface PostTargetsProps {
  /**
   * Account ids, with the word reddit as the one entry that isn't an account.
   */
  targets: string[]
  boot: SocialBoot
  onChange(targets: string[]): void
}

/** The accounts that a post goes to, and Reddit, where people post themselves. */
export function PostTargets({ targets, boot: { accounts, can }, onChange }: PostTargetsProps) {
  // What account chips and the Reddit chip have in common, so both are switched through the same
  // list.
  const pill = (target: string) => ({
    on: targets.includes(target),
    onClick: () => onChange(toggled(targets, target)),
    className: 'h-9 pl-1.5',
  })
  // one that was hidden since it was chosen still gets the post
  const shown = accounts.filter(({ id, enabled }) => enabled || targets.includes(id))
  // A chosen account that needs reconnecting can still be clicked, so that it can be taken off;
  // one that isn't chosen is disabled. The note about missing accounts looks at accounts alone,
  // and the Reddit chip is there either way.
  return (
    <fieldset className="min-w-0">
      <legend className="mb-1.5 font-medium text-compact">Post to</legend>
      {!shown.length && (
        <p className="mb-2 text-muted text-sm">
          No accounts connected yet.{' '}
          {can.connect
            ? 'Connect them in Social › Accounts.'
            : 'Ask an owner to connect them in Social › Accounts.'}
        </p>
      )}
      <div className="flex flex-wrap gap-2">
        {shown.map(account => (
          <FilterChip
            key={account.id}
            {...pill(account.id)}
            disabled={!account.usable && !targets.includes(account.id)}
            title={account.usable ? undefined : 'Needs reconnecting in Social › Accounts'}
          >
            <AccountAvatar account={account} size={24} />
            <span className="max-w-48 truncate">
              {account.name}
              {account.kind === 'page' && ' (page)'}
            </span>
            <Chosen is={targets.includes(account.id)} />
          </FilterChip>
        ))}
        <FilterChip
          {...pill('reddit')}
          title="Reddit doesn't let apps post for businesses: at the time, you get a reminder and Reddit opens with the post filled in."
        >
          <NetworkMark network="reddit" size={22} />
          <span>
            Reddit <small className="text-muted text-xs">reminder</small>
          </span>
          <Chosen is={targets.includes('reddit')} />
        </FilterChip>
      </div>
    </fieldset>
  )
}

/**
 * The check is hidden from screen readers, as it's only the visible sign of a choice that the chip
 * already gets through on.
 */
const Chosen = ({ is }: { is: boolean }) => is && <Check aria-hidden="true" className="size-3.5" />
