/*
 * Turns the counts and names in the home data into a short list of things to act on, each row
 * leading to the page where that is done. attentionOf decides which rows exist and in what order,
 * and AttentionList draws them as they come. The data is not fetched here, so a row goes away when
 * the home data no longer gives cause for it.
 */
import { CalendarCheck, ChevronRight, CircleHelp, type LucideIcon, Percent, UserRoundX } from 'lucide-react'
import { monthYear } from '../../../model/dates'
import type { IncentiveHome } from '../../../model/incentives/methods'
import { joinNames } from '../../../model/names'
import { plural, pluralWord } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Card, Row } from '../../ui/layout'
import { FadeUp } from '../../ui/motion'

interface Attention {
  icon: LucideIcon
  /**
   * Colours the icon as bad; left out, it counts as not late.
   */
  isLate?: boolean
  /**
   * Also serves as the row's React key, so it has to differ between the rows of a list.
   */
  title: string
  why: string
  /**
   * Handed to `go` together with `params`, which pages that need no month or id leave out.
   */
  page: string
  params?: Record<string, string>
}

/** What waits for those who run incentives; nothing while nothing does. */
export function AttentionList({ home }: { home: IncentiveHome }) {
  const { go } = useApp()
  const rows = attentionOf(home)
  // Without this an empty card and its margin would stay on the page.
  if (!rows.length) return null
  return (
    <FadeUp className="mb-6">
      <Card tour="inc-attention">
        {rows.map(({ icon: Icon, isLate, title, why, page, params }) => (
          <Row key={title} onClick={() => go(page, params)}>
            <Icon
              aria-hidden="true"
              className={`size-5 shrink-0 ${isLate ? 'text-bad' : 'text-violet-ink'}`}
            />
            <span className="min-w-0 grow">
              <span className="block break-words font-medium text-sm">{title}</span>
              <span className="block text-compact text-muted">{why}</span>
            </span>
            <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-faint" />
          </Row>
        ))}
      </Card>
    </FadeUp>
  )
}

/** The most pressing first. */
function attentionOf(home: IncentiveHome): Attention[] {
  // With canResolve, 3 open questions and 1 late one give a late row that says "1 waiting more
  // than 7 days". With none late it gives the advice to answer in time instead, and without
  // canResolve there is no row at all.
  const { toApprove, openQuestions, lateQuestions, canResolve, unpaidSellers, withoutRate } = home
  // The order here is the order on screen. A condition that fails leaves `false` in its place,
  // while withoutRate adds a row for each of its entries and so adds nothing when empty.
  const rows: (Attention | false)[] = [
    toApprove !== '' && {
      icon: CalendarCheck,
      title: `${monthYear(toApprove)} is ready to approve`,
      why: 'Check the statements, then approve so payouts can go out.',
      ...{ page: 'incentives.statements', params: { month: toApprove } },
    },
    canResolve &&
      openQuestions > 0 && {
        icon: CircleHelp,
        isLate: lateQuestions > 0,
        title: `${plural(openQuestions, 'question')} about statements`,
        why:
          lateQuestions > 0
            ? `${lateQuestions} waiting more than 7 days`
            : 'Answer within 7 days, and say which rule applies.',
        page: 'incentives.disputes',
      },
    unpaidSellers.length > 0 && {
      icon: UserRoundX,
      title: `${unpaidSellers.join(', ')} ${pluralWord(unpaidSellers.length, 'has', 'have')} paying customers but ${pluralWord(unpaidSellers.length, 'is', 'are')} not switched on`,
      why: "So they earn no commission on them. Change it in Who can earn if that's wrong.",
      page: 'incentives.people',
    },
    ...withoutRate.map(({ scheme, name, products }) => ({
      icon: Percent,
      title: `“${name}” has no rate for ${joinNames(products)}`,
      why: 'So nobody earns commission on it. Set a rate, and publish from this month to pay for sales already made.',
      ...{ page: 'incentives.scheme', params: { id: scheme } },
    })),
  ]
  // Takes out the places that failed conditions left, so the caller can go by the length alone.
  return rows.filter(row => row !== false)
}
