import { useMemo } from 'react'
import { type IssuePack, paperDay } from '../../../../model/secretarial/issue/pack'
import type { LetterheadChoice } from '../../../../model/secretarial/paper-page'
import type { PaperSpec } from '../../../../model/secretarial/paper-spec'
import { renderPaper } from '../../../../model/secretarial/render-paper'
import { PaperPages } from '../../../ui/paper/paper-pages'
import { Tabs } from '../../../ui/tabs'
import { paperShortLabel } from '../paper-short-label'
import { PaperView } from '../paper-view'
import type { SigningPlan } from '../use-signing-plan'
import type { ChosenPapers } from './use-chosen-papers'

interface PackViewProps {
  pack: IssuePack
  papers: ChosenPapers
  letterhead: LetterheadChoice
  signing: SigningPlan
  today: string
}

/** The papers of the pack, one at a time. */
export function PackView(props: PackViewProps) {
  const { chosen, shown, show, wordingFor } = props.papers
  if (!shown)
    return <p className="py-24 text-center text-muted text-sm">Nothing follows from this on paper.</p>
  return (
    <>
      <div className="mx-auto max-w-[860px] px-4 pt-4 md:px-8">
        <Tabs
          variant="underline"
          label="Documents in the pack"
          value={shown.key}
          onChange={show}
          tabs={(chosen.includes(shown) ? chosen : [...chosen, shown]).map(paper => ({
            id: paper.key,
            label: `${paperShortLabel(paper)}${wordingFor(paper).body ? ' ·' : ''}`,
          }))}
        />
      </div>
      <PaperView
        key={shown.key}
        title={shown.title}
        wording={wordingFor(shown)}
        isFixed={shown.kind === 'certificate'}
      >
        <ShownPaper {...props} paper={shown} />
      </PaperView>
    </>
  )
}

function ShownPaper({
  pack: { context },
  papers,
  letterhead,
  signing: { shown },
  today,
  paper,
}: PackViewProps & { paper: PaperSpec }) {
  const { body } = papers.wordingFor(paper)
  const page = useMemo(
    () =>
      shown(
        renderPaper({
          paper,
          body,
          view: context.C,
          ref: exampleOf(context.C.b.refExample),
          date: paperDay(paper, context, today),
          seal: context.seal,
          certificate: context.certs.find(({ certNo }) => paper.key === `cert-${certNo}`),
          letterhead,
        }),
      ),
    [paper, body, context, today, letterhead, shown],
  )
  return <PaperPages paper={page} />
}

/** A reference whose number isn't known yet: "PADMA/…/2026/…" */
const exampleOf = (reference: string) => reference.replace('/BM/', '/…/').replace(/\d+$/, '…')
