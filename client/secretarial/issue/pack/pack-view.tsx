/*
 * Shows one paper of the pack under a row of tabs, as laid out pages or in the editor. Tabs and
 * wording come from the ChosenPapers, so a change there reaches this view too. For the pages, the
 * paper, its wording, the context and the letterhead pass through useSettled together, are
 * rendered, and then go through the signing plan.
 */
import { useMemo } from 'react'
import type { PaperSpec } from '../../../../model/secretarial/event-paper'
import { type IssuePack, paperDay } from '../../../../model/secretarial/issue/pack'
import type { LetterheadChoice } from '../../../../model/secretarial/paper-page'
import { renderPaper } from '../../../../model/secretarial/render-paper'
import { PaperPages } from '../../../ui/paper/paper-pages'
import { Tabs } from '../../../ui/tabs'
import { useSettled } from '../../../ui/use-settled'
import { paperShortLabel } from '../paper-short-label'
import { PaperView } from '../paper-view'
import { referenceToCome } from '../reference-to-come'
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
  // The shown paper falls back to the first chosen and then to the first of all, so it is missing
  // only when there are no papers.
  if (!shown)
    return <p className="py-24 text-center text-muted text-sm">Nothing follows from this on paper.</p>
  // An unticked paper can still be looked at: with A and B chosen and C shown, the tabs are A, B
  // and C. The key on PaperView makes each paper start afresh in the preview instead of inheriting
  // an open editor.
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
  paper,
  pack,
  papers,
  letterhead,
  signing,
  today,
}: PackViewProps & { paper: PaperSpec }) {
  const { context } = pack
  const { body } = papers.wordingFor(paper)
  // Memoised so that useSettled gets a new object only when one of the four parts changes, not at
  // each render.
  const written = useMemo(() => ({ paper, body, context, letterhead }), [paper, body, context, letterhead])
  const settled = useSettled(written, 250)
  const { shown } = signing
  // Everything but the signing plan and today is read from the settled object, not from the props:
  // a paper must not be rendered with the wording or context of another moment.
  const page = useMemo(() => {
    const { C: view, certs, seal } = settled.context
    // The key ties a paper to its certificate: "cert-12" finds the one whose certNo is 12, and
    // other papers get undefined.
    const { key } = settled.paper
    return shown(
      renderPaper({
        ...settled,
        view,
        seal,
        ref: referenceToCome(view.b.refExample),
        date: paperDay(settled.paper, settled.context, today),
        certificate: certs.find(({ certNo }) => key === `cert-${certNo}`),
      }),
    )
  }, [settled, shown, today])
  return <PaperPages paper={page} />
}
