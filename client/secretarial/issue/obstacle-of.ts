/*
 * Finds what still keeps a pack from being issued and, where it can, offers a button that leads to
 * the mending. The checks run in a fixed order and the first hit wins: the pack itself, then a
 * missing signature, then wording edited before the draft changed. Undefined means that none of
 * them objects.
 */
import type { PaperSpec } from '../../../model/secretarial/event-paper'
import { formXiiNeeds, issueObstacle } from '../../../model/secretarial/issue/obstacle'
import type { IssuePack } from '../../../model/secretarial/issue/pack'
import type { AddPerson } from '../book/use-add-person'
import type { ChosenPapers } from './pack/use-chosen-papers'
import { paperShortLabel } from './paper-short-label'
import { SIGNATURE_NEEDED, type SigningPlan } from './use-signing-plan'

export interface Obstacle {
  text: string
  /** mends it from here */
  wayOut?: { label: string; take(): void }
}

interface ToIssue {
  pack: IssuePack
  papers: ChosenPapers
  signing: SigningPlan
  today: string
  addPerson: AddPerson
  onShow(paper: PaperSpec): void
}

/** The first thing that still stops the pack, if anything. */
export function obstacleOf({
  pack,
  papers,
  signing,
  today,
  addPerson,
  onShow,
}: ToIssue): Obstacle | undefined {
  const text = issueObstacle(pack, papers.chosen, today)
  // Recognised by how the text begins, so rewording that message in `issueObstacle` would quietly
  // lose the button. Without a person to open, the plain text is returned below.
  const person = text.startsWith('Form XII') && formXiiNeeds(pack.context)?.person
  if (person)
    return { text, wayOut: { label: `Open ${person.name}`, take: () => addPerson(() => {}, person) } }
  if (text) return { text }
  if (signing.lacksSignature(papers.chosen)) return { text: SIGNATURE_NEEDED }
  // Names one paper at a time: with two outdated, the second comes up once the first is settled.
  const outdated = papers.chosen.find(paper => papers.wordingFor(paper).isOutdated)
  if (!outdated) return undefined
  return {
    text: `The draft has changed since you edited “${paperShortLabel(outdated)}”.`,
    wayOut: { label: 'Check it', take: () => onShow(outdated) },
  }
}
