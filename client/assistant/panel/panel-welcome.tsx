/*
 * Greets somebody with an empty conversation and offers buttons that start one. The page and the
 * assistant's mode decide the offers: a record on the page is handed over, a prompt is asked as it
 * stands. Both wait until the assistant is ready, while the greeting can show before that.
 */
import type { ReactNode } from 'react'
import { recordOnPage } from '../../../model/assistant/record-on-page'
import { useAuth } from '../../core/auth'
import { useVexo, useVexoReady } from '../../core/vexo'
import { VexoMark } from '../../ui/vexo-mark'
import { promptsFor } from './page-prompts'

/** What a new conversation begins with: what the assistant is for, and what could be asked on this page. */
export function PanelWelcome() {
  const vexo = useVexo()
  const isReady = useVexoReady()
  const auth = useAuth()
  // The hooks stand above this return, so their order stays the same with and without an
  // assistant.
  if (!vexo) return null
  const { boot, page, ask, handover } = vexo
  // Help with the record needs the act mode; in ask mode, or before boot is there, it isn't
  // offered.
  const record = boot?.mode === 'act' ? recordOnPage(page) : undefined
  // The prompts depend on the session's own boot, a different object from the assistant's boot
  // above, so without a session there are none.
  const prompts = auth ? promptsFor(page.page, { boot: auth.boot, isAnswered: boot?.mode === 'ask' }) : []
  return (
    <div className="mx-auto mt-auto grid w-full grid-cols-1 max-w-[720px] gap-2 py-3">
      <h2 className="font-semibold text-lg">What can I do for you?</h2>
      <p className="text-muted text-sm">
        I can look things up, make changes and do the busywork anywhere in VexoKX, with exactly your access.
        Each step shows here as I go, and anything that sends, deletes or moves money waits for your yes.
      </p>
      {boot?.mode === 'ask' && (
        <p className="text-muted text-sm">
          Your company has set Vexo to answer questions only for your level.
        </p>
      )}
      {isReady && (
        <ul aria-label="Suggestions" className="mt-1 grid gap-1.5">
          {record && (
            <Suggestion onPick={() => handover(record)}>
              <VexoMark size={14} />
              Help me with {record.title}
            </Suggestion>
          )}
          {prompts.map(prompt => (
            <Suggestion key={prompt} onPick={() => ask(prompt)}>
              {prompt}
            </Suggestion>
          ))}
        </ul>
      )}
    </div>
  )
}

const Suggestion = ({ onPick, children }: { onPick(): void; children: ReactNode }) => (
  <li>
    <button
      type="button"
      onClick={onPick}
      className="flex min-h-11 w-full items-center gap-2 rounded-md border border-line px-3 py-2 text-left text-sm transition-colors hover:bg-hover active:bg-hover"
    >
      {children}
    </button>
  </li>
)
