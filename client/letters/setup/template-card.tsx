/*
 * Shows a template as a card with its name, code, description and state, and the buttons that
 * apply to it. The two buttons don't depend on each other: Edit needs an onEdit, Use needs
 * isOffered to agree, so a card can have both, one or neither.
 */
import type { LetterTemplate } from '../../../model/letters/letter'
import { Badge } from '../../ui/badge'
import { ActionButton } from '../../ui/form/action-button'
import { mergeClasses } from '../../ui/merge-classes'
import { isOffered } from '../templates/template-list'

interface TemplateCardProps {
  template: LetterTemplate
  /** for those who may change it */
  onEdit: (() => void) | undefined
  onUse(): void
}

export function TemplateCard({ template, onEdit, onUse }: TemplateCardProps) {
  // The badge for own wording needs both builtin and edited, so a template that isn't built in
  // goes without it. A hidden one is dimmed and marked but still drawn; leaving it out is up to
  // the list around it.
  const { name, descr, code, builtin, edited, hidden } = template
  return (
    <article
      aria-label={name}
      className={mergeClasses(
        'flex flex-col rounded-lg border border-line bg-card p-4',
        hidden && 'opacity-65',
      )}
    >
      <div className="flex items-start gap-2">
        <h3 className="min-w-0 grow font-semibold text-reading">{name}</h3>
        <span
          title="Reference code"
          className="shrink-0 rounded-sm bg-surface px-1.5 py-0.5 font-medium text-2xs text-muted"
        >
          {code}
        </span>
      </div>
      <p className="mt-0.5 grow text-compact text-muted">{descr}</p>
      <div className="mt-3 flex min-h-8 items-center gap-1">
        {builtin && edited && <Badge tone="violet">Your wording</Badge>}
        {hidden && <Badge>Hidden</Badge>}
        <span className="grow" />
        {onEdit && (
          <ActionButton variant="ghost" onClick={onEdit}>
            Edit
          </ActionButton>
        )}
        {isOffered(template) && (
          <ActionButton className="h-8" onClick={onUse}>
            Use
          </ActionButton>
        )}
      </div>
    </article>
  )
}
