/*
 * Shows the choices for a new scheme: a card for each template and a last one for starting blank.
 * A click does no more than pass an id to `onPick`; the parent builds the scheme from it. The
 * blank card sends `blank` the same way, so the parent needs no separate path for it.
 */
import { Plus } from 'lucide-react'
import { SCHEME_TEMPLATES } from '../../../model/incentives/scheme-templates'
import { StaggerItem, StaggerList } from '../../ui/motion'
import { templateIcon } from '../rule-icons'
import { DesignerFrame } from './designer-frame'

/** What a new scheme may begin with. */
export const TemplateGallery = ({ onPick }: { onPick(template: string): void }) => (
  <DesignerFrame title="New incentive scheme">
    <div className="mx-auto max-w-[1080px] px-4 py-8 md:px-8">
      <h2 className="font-semibold text-2xl tracking-[-0.02em] max-sm:text-xl">
        What do you want to reward?
      </h2>
      <p className="mt-1 text-muted text-reading">
        Pick the closest. You can change everything and add more rules later.
      </p>
      <StaggerList gap={0.03} className="mt-6 grid gap-3 sm:grid-cols-2 lg:grid-cols-3">
        {SCHEME_TEMPLATES.map(({ id, title, desc, who }, place) => {
          // Needs its capital letter: JSX would take a lowercase name for an HTML tag.
          const Icon = templateIcon(id)
          // Only the first card carries the tour mark, so that the step `designer-gallery` has a
          // single element to point at. `mt-auto` pushes the last line to the bottom, which lines
          // it up across cards of unequal text.
          return (
            <StaggerItem key={id} className="grid">
              <button
                type="button"
                data-tour={place === 0 ? 'designer-gallery' : undefined}
                onClick={() => onPick(id)}
                className={`${CARD} border-line bg-card hover:border-line-strong`}
              >
                <span className="grid size-9 place-items-center rounded-md bg-violet-soft text-violet-ink">
                  <Icon className="size-4.5" aria-hidden="true" />
                </span>
                <span className="mt-3 block font-semibold">{title}</span>
                <span className="mt-1 block text-muted text-sm">{desc}</span>
                <span className="mt-auto block pt-3 text-compact text-muted">For {who.toLowerCase()}</span>
              </button>
            </StaggerItem>
          )
        })}
        <StaggerItem className="grid">
          <button
            type="button"
            data-tour="designer-blank"
            onClick={() => onPick('blank')}
            className={`${CARD} border-line-strong border-dashed`}
          >
            <span className="grid size-9 place-items-center rounded-md bg-surface text-muted">
              <Plus className="size-4.5" aria-hidden="true" />
            </span>
            <span className="mt-3 block font-semibold">Start blank</span>
            <span className="mt-1 block text-muted text-sm">Build it rule by rule.</span>
          </button>
        </StaggerItem>
      </StaggerList>
    </div>
  </DesignerFrame>
)

/**
 * Shared by both kinds of card, which add their own border colour. It may stand below the
 * component, since it is read only on rendering, after the module has run.
 */
const CARD = 'flex flex-col items-start rounded-lg border p-4 text-left transition-colors hover:bg-hover'
