/*
 * Shows a short list of active joiners with a ring for each one's progress. `JoinersCard` loads
 * the same board as the joiners page and does its own filtering; the first few plans go to
 * `Joiner`, a button that opens that person. The headline and the review count cover all active
 * joiners, not just those listed.
 */
import type { JoinerBoardRow } from '../../../model/journeys/plan'
import { JOINER_STAGE_LABELS } from '../../../model/journeys/vocabulary'
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { AnimatedCount } from '../../ui/animated-number'
import { Avatar } from '../../ui/avatar'
import { statusColor } from '../../ui/charts/colors'
import { RingChart } from '../../ui/charts/ring-chart'
import { MetricCard } from '../../ui/metric-card'

/**
 * With six active joiners the card lists four and adds "and 2 more".
 */
const SHOWN = 4

/** On Home: who is joining, and how far they are. */
export function JoinersCard() {
  const { go } = useApp()
  const { data, error } = useLoaded(() => rpc('onb.board'), [], { seenAs: 'onb.board' })
  // While loading and after a failure this is an empty list too, so the card tests `data` before
  // it says that nobody is joining.
  const plans = data?.plans.filter(({ status }) => status === 'Active') ?? []
  const toReview = sumOf(plans, ({ pending }) => pending)
  return (
    <MetricCard
      title="Onboarding"
      link="All joiners"
      to={() => go('training.board')}
      loading={!data && !error}
      headline={data && <AnimatedCount value={plans.length} once="home-joiners" />}
      caption={
        data
          ? plans.length
            ? `joining · ${plural(toReview, 'step')} to review`
            : 'nobody joining'
          : "Joiners didn't load"
      }
    >
      {data && plans.length === 0 && (
        <p className="text-compact text-muted">New joiners' steps show up here.</p>
      )}
      <ul>
        {plans.slice(0, SHOWN).map(plan => (
          <li key={plan.id}>
            <Joiner plan={plan} />
          </li>
        ))}
      </ul>
      {plans.length > SHOWN && (
        <p className="num mt-1 text-compact text-muted">and {plans.length - SHOWN} more</p>
      )}
    </MetricCard>
  )
}

/**
 * A stage missing from `JOINER_STAGE_LABELS` reads as Onboarding. `pct` is out of 100 but the ring
 * gets a fraction: 40 becomes 0.4. At green no colour is passed, as spreading `false` adds
 * nothing.
 */
function Joiner({ plan: { pid, name, stage, pending, pct, risk } }: { plan: JoinerBoardRow }) {
  const { go } = useApp()
  return (
    <button
      type="button"
      {...peekLink('training.person', { pid })}
      onClick={() => go('training.person', { pid })}
      className="-mx-2 flex min-h-11 w-[calc(100%+16px)] items-center gap-3 rounded-md px-2 py-1 text-left transition-colors hover:bg-hover"
    >
      <Avatar id={pid} name={name} size={26} />
      <span className="min-w-0 grow">
        <span className="block truncate font-medium text-sm">{name}</span>
        <span className="num block truncate text-compact text-muted">
          {JOINER_STAGE_LABELS[stage] ?? 'Onboarding'}
          {pending > 0 && ` · ${pending} to review`}
        </span>
      </span>
      <RingChart
        value={pct / 100}
        size={36}
        stroke={3.5}
        label={`${pct}% done`}
        {...(risk.level !== 'green' && { color: RING_COLORS[risk.level] })}
      />
    </button>
  )
}

/**
 * There is no green entry, so the level has to be checked before looking one up. Standing below
 * `Joiner` works because it is read at render, after the module has loaded.
 */
const RING_COLORS = { red: statusColor('critical'), amber: statusColor('warn') }
