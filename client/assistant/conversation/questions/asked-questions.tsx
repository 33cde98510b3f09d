import { CornerDownRight } from 'lucide-react'
import type { VexoAsk } from '../../../../model/assistant/conversation'

/** What was asked, and answered if it was. */
export const AskedQuestions = ({ ask: { questions, answered } }: { ask: VexoAsk }) => (
  <div className="rounded-lg border border-line px-3.5 py-3 text-compact">
    <p className="font-medium">{answered ? 'Your answers' : 'Vexo asked'}</p>
    <dl className="wrap-anywhere mt-2 space-y-2">
      {questions.map(({ question }, place) => (
        <div key={place}>
          <dt className="text-muted">{question}</dt>
          {answered && (
            <dd className="mt-0.5 flex gap-1.5 font-semibold">
              <CornerDownRight aria-hidden="true" className="mt-0.5 size-3.5 shrink-0 text-violet-ink" />
              <span className="min-w-0">{answered[place]?.answer}</span>
            </dd>
          )}
        </div>
      ))}
    </dl>
  </div>
)
