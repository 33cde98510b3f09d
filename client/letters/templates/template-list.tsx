import type { LetterGroup, LetterTemplate } from '../../../model/letters/letter'
import { joinNames } from '../../../model/names'
import { LetterList } from './letter-list'

export interface TemplateListProps {
  templates: LetterTemplate[]
  groups: LetterGroup[]
  /** key of the chosen one */
  value?: string | undefined
  onPick(template: LetterTemplate): void
  /** names alone */
  compact?: boolean
}

/** The letters somebody may issue, to choose one. */
export function TemplateList({ templates, ...list }: TemplateListProps) {
  const keptBack = templates.filter(({ hidden, keptBack }) => !hidden && keptBack)
  return (
    <>
      <LetterList
        {...list}
        letters={templates.filter(isOffered)}
        groupOf={({ grp }) => grp}
        descOf={({ descr }) => descr}
      />
      {keptBack.length > 0 && (
        <p role="note" className="mt-3 shrink-0 border-line border-t px-2.5 pt-3 text-compact text-muted">
          Not here, as they show salary or other private details:{' '}
          {joinNames(keptBack.map(({ name }) => name))}. An owner can let you issue them.
        </p>
      )}
    </>
  )
}

export const isOffered = ({ hidden, canIssue }: LetterTemplate) => !hidden && canIssue !== false
