import type { LetterGroup, LetterTemplate } from '../../../model/letters/letter'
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
export const TemplateList = ({ templates, ...list }: TemplateListProps) => (
  <LetterList
    {...list}
    letters={templates.filter(isOffered)}
    groupOf={({ grp }) => grp}
    descOf={({ descr }) => descr}
  />
)

export const isOffered = ({ hidden, canIssue }: LetterTemplate) => !hidden && canIssue !== false
