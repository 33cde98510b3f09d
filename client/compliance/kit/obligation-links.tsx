import { Fragment } from 'react'
import { LinkButton } from '../../ui/form/link-button'
import { useCompliance } from '../data/use-compliance'

/** A text in which the ids of obligations read as their titles, and lead to them. */
export function ObligationLinks({ text, onPick }: { text: string; onPick?: (rule: string) => void }) {
  const { rules } = useCompliance().boot
  return text.split(/\b(OB-\d{3})\b/).map((part, place) => {
    const rule = place % 2 ? rules.find(({ id }) => id === part) : undefined
    if (!rule) return <Fragment key={place}>{part}</Fragment>
    return onPick ? (
      <LinkButton key={place} onClick={() => onPick(rule.id)}>
        {rule.t}
      </LinkButton>
    ) : (
      <Fragment key={place}>{rule.t}</Fragment>
    )
  })
}
