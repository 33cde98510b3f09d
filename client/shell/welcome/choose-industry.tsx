/*
 * Shows the industry packs as a searchable grid of toggle buttons and lets somebody add a few or
 * skip. The state and the calls live in `useIndustries`; this side draws them and decides what can
 * be pressed. A press on a pack goes to `toggle`, Continue goes to `add`, and both Continue and
 * Skip end in `flow.next`. The list is keyed by the search text, so each new search mounts it
 * afresh instead of updating the items in place.
 */
import { Check } from 'lucide-react'
import type { IndustryPack } from '../../../model/packs/pack'
import { PackIcon } from '../../packs'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { StaggerItem, StaggerList } from '../../ui/motion'
import { SearchField } from '../../ui/search-field'
import { Spinner } from '../../ui/spinner'
import { ErrorState } from '../../ui/states'
import { StepCount } from './step-count'
import { MOST_PACKS, useIndustries } from './use-industries'
import type { WelcomeFlow } from './use-welcome'

/**
 * Loading, failure and the grid exclude one another, while the buttons below stay in all three:
 * Skip works even when the packs didn't load. Continue needs at least one pick.
 */
export function ChooseIndustry({ flow }: { flow: WelcomeFlow }) {
  // `flow.next` is handed over because the hook moves on by itself, after adding and also when
  // there are no packs to choose from.
  const { isLoading, err, reload, search, setSearch, found, picked, toggle, isAdding, add } = useIndustries(
    flow.next,
  )
  return (
    <div>
      <StepCount flow={flow} />
      <h1 className="pa-title font-semibold text-2xl tracking-[-0.02em]">What does your company do?</h1>
      <p className="mt-2 text-muted text-reading">
        Pick up to three. We'll set up what fits, and you can change it any time.
      </p>
      {isLoading && <Spinner className="mt-6" />}
      {err && <ErrorState compact title="The industries didn't load" error={err} retry={reload} />}
      {!isLoading && !err && (
        <>
          <SearchField className="mt-6" label="Search your industry" value={search} onChange={setSearch} />
          <StaggerList
            key={search}
            className="mt-4 grid min-h-50 content-start gap-2 sm:grid-cols-2 lg:grid-cols-3"
          >
            {found.map(pack => (
              <Industry
                key={pack.id}
                pack={pack}
                isPicked={picked.includes(pack.id)}
                disabled={isAdding || (picked.length >= MOST_PACKS && !picked.includes(pack.id))}
                onClick={() => toggle(pack.id)}
              />
            ))}
            {found.length === 0 && (
              <p className="text-muted text-sm">No industry matches. Try a broader word.</p>
            )}
          </StaggerList>
        </>
      )}
      <div className="mt-6 flex flex-wrap items-center gap-2 max-sm:sticky max-sm:bottom-0 max-sm:-mx-5 max-sm:bg-background max-sm:px-5 max-sm:py-3">
        <Button size="lg" className="pa-cta" disabled={!picked.length || isAdding} onClick={add}>
          {isAdding && <Spinner />}
          Continue
        </Button>
        <Button size="lg" variant="ghost" disabled={isAdding} onClick={flow.next}>
          Skip for now
        </Button>
        <p aria-live="polite" className="num ml-auto text-compact text-muted max-sm:sr-only">
          {picked.length} of {MOST_PACKS} picked
        </p>
      </div>
    </div>
  )
}

interface IndustryProps {
  pack: IndustryPack
  /**
   * Also told to screen readers, through `aria-pressed`.
   */
  isPicked: boolean
  /**
   * True for every pack while adding. Otherwise, with three picked, true just for the rest, so a
   * picked one can still be taken off to make room.
   */
  disabled: boolean
  onClick(): void
}

const Industry = ({ pack: { name, icon }, isPicked, disabled, onClick }: IndustryProps) => (
  <StaggerItem className="flex">
    <button
      type="button"
      aria-pressed={isPicked}
      disabled={disabled}
      onClick={onClick}
      className={mergeClasses(
        'flex w-full items-center gap-3 rounded-lg border border-line-strong bg-card p-3.5 text-left font-medium text-sm transition-colors enabled:hover:bg-hover disabled:opacity-50',
        isPicked && 'border-violet bg-violet-soft enabled:hover:bg-violet-soft',
      )}
    >
      <PackIcon name={icon} className={mergeClasses('size-5 text-muted', isPicked && 'text-violet-ink')} />
      {name}
      {isPicked && <Check aria-hidden="true" className="ml-auto size-4 text-violet-ink" />}
    </button>
  </StaggerItem>
)
