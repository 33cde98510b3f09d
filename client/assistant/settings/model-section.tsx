/*
 * Folds the choice of AI model, the tokens counted and the costs per model into one card. Choosing
 * an engine only adds it to the unsaved edits in the shared settings state; nothing is sent until
 * the save button is pressed, which saves the page's other edits along with it. The engine chosen
 * is read from the company handed in, the one in use from the service's answer, so the two marks
 * can sit on different options.
 */
import type { VexoCompanySettings, VexoSettingsAnswer } from '../../../model/assistant/settings'
import { Disclosure } from '../../ui/form/disclosure'
import { EngineOption } from './engine-option'
import { formatTokens } from './formats'
import { ModelCosts } from './model-costs'
import { SaveButton } from './save-button'
import type { SectionProps } from './section-props'
import { spanText } from './usage-texts'

interface ModelSectionProps extends SectionProps {
  company: VexoCompanySettings
}

/** For the few who want to know which AI it is, folded away. */
export function ModelSection(props: ModelSectionProps) {
  const { state, answer } = props
  // Despite its name, month holds the totals of the dates in view, so the text below names
  // shownView.dates and not the dates just picked, which may still be loading.
  const { input, output } = answer.usage.month
  return (
    <div data-tour="vexo-model">
      <Disclosure
        card
        title={
          <span>
            <span className="block font-semibold text-base">Advanced: the model behind Vexo</span>
            <span className="block font-normal text-compact text-muted">
              Which AI runs Vexo, what it costs per question, and the detail behind the spend.
            </span>
          </span>
        }
      >
        <div className="space-y-8 pt-2">
          {answer.engines.length > 0 && <ModelChoice {...props} />}
          <p className="text-muted text-sm">
            <b className="font-semibold text-foreground">Tokens, {spanText(state.shownView.dates)}:</b>{' '}
            {formatTokens(input + output)} ({formatTokens(input)} read · {formatTokens(output)} written).
            Tokens are the pieces of text Vexo reads and writes; cost follows them.
          </p>
          {answer.byModel && <ModelCosts data={answer.byModel} scope="company" />}
        </div>
      </Disclosure>
    </div>
  )
}

function ModelChoice({ state, answer, company }: ModelSectionProps) {
  const { canEdit, inUse, engines } = answer
  // If no listed engine has the id in use, the find gives undefined and the fallback words stand
  // in for a name.
  const usedNow = engines.find(({ id }) => id === inUse)?.name ?? 'its own rules'
  return (
    <div>
      <p className="max-w-[75ch] text-muted text-sm">
        The AI behind Vexo for your whole company. Switch whenever you like: access rules, approvals and
        allowances stay the same whichever you choose, and if the model is busy Vexo carries on with a backup
        from another company.
      </p>
      <div role="radiogroup" aria-label="Vexo's model" className="my-4 grid gap-3 sm:grid-cols-2">
        {offeredOrChosen(answer, company).map(engine => (
          <EngineOption
            key={engine.id}
            engine={engine}
            isChosen={engine.id === company.engine}
            isInUse={engine.id === inUse}
            usedNow={usedNow}
            canEdit={canEdit}
            onChoose={() => state.edit({ engine: engine.id })}
          />
        ))}
      </div>
      <p className="max-w-[75ch] text-compact text-muted">
        Costs are estimates for a typical question; a long job (building a course, sorting many documents)
        costs more. What Vexo really spent is under What it costs.
      </p>
      {canEdit && state.isChanged && (
        <div className="mt-4 flex justify-end">
          <SaveButton state={state} />
        </div>
      )}
    </div>
  )
}

/**
 * An engine that can't be had any more stays in the list as long as it is the company's choice, so
 * that the radio group still has a selected option. With small available, large not and large
 * chosen, both show; once company.engine is small, large drops out.
 */
const offeredOrChosen = ({ engines }: VexoSettingsAnswer, company: VexoCompanySettings) =>
  engines.filter(({ id, available }) => available || id === company.engine)
