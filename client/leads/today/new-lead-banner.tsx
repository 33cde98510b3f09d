/*
 * Shows at most one strip of news about leads, taking the first case that applies: new leads to
 * hand out, new leads of one's own, then a standing count of leads without an owner. Arrivals for
 * oneself therefore wait until those to assign are dismissed.
 */
import type { Lead } from '../../../model/leads/lead'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { useLeadsNav } from '../data/use-leads-nav'
import { NewsStrip } from './news-strip'
import type { News } from './use-news'

/** Tells once that leads came in: those to hand out first, then one's own. */
export function NewLeadBanner({ news }: { news: News }) {
  const { own, toAssign, unowned, dismiss } = news
  const nav = useLeadsNav()
  // Wraps a button's action so the news is dismissed before the page changes.
  const then = (go: () => void) => () => {
    dismiss()
    go()
  }

  const [newest] = toAssign
  if (newest)
    return (
      <NewsStrip
        title={
          toAssign.length > 1
            ? `${toAssign.length} new leads arrived.`
            : `New lead arrived: ${firstName(newest.name)}.`
        }
        text={`${unowned} ready to assign.`}
        action="Assign"
        onAction={then(nav.assign)}
        onClose={dismiss}
      />
    )
  const [first] = own
  if (first)
    return (
      <NewsStrip
        title={ownTitle(own, first)}
        text="They’re in your calls."
        action={own.length > 1 ? 'See' : 'Open'}
        onAction={then(() => (own.length > 1 ? nav.journey() : nav.profile(first.id)))}
        onClose={dismiss}
      />
    )
  // Has no close button, as this is work still to do: it shows whenever no news is left and
  // `unowned` is above zero.
  return (
    unowned > 0 && (
      <NewsStrip
        title={`${plural(unowned, 'lead')} ready to assign.`}
        text="The team can’t see them yet."
        action="Assign"
        onAction={then(nav.assign)}
      />
    )
  )
}

const ownTitle = (own: Lead[], { name }: Lead) =>
  own.length > 1 ? `${own.length} new leads assigned to you.` : `New lead for you: ${firstName(name)}.`
