import { createContext, useContext } from 'react'
import type {
  ApprovalMode,
  VexoBoot,
  VexoConfirm,
  VexoMessage,
  VexoTask,
} from '../../model/assistant/conversation'
import type { VexoPage } from '../../model/assistant/page'
import type { VexoRunEvent } from '../../model/assistant/streams'

/** What the app knows of the assistant and may ask of it; its module provides it around everything in the shell. */
export interface Vexo {
  /** the panel */
  open: boolean
  setOpen(open: boolean): void
  toggle(): void
  /** what it is for this person; none until that arrived */
  boot?: VexoBoot | undefined
  refreshBoot(): void
  page: VexoPage

  /** the open conversation: empty for a new one */
  thread: string
  title: string
  msgs: VexoMessage[]
  confirms: Record<string, VexoConfirm>
  running: boolean
  /** cards and questions that came while the panel was closed */
  unseen: number
  newChat(): void
  /** rejects when it can't be read */
  loadThread(id: string): Promise<void>
  removeThread(id: string): Promise<void>

  /** the message box */
  draft: string
  setDraft(draft: string): void
  /** goes with the next question */
  attached?: VexoTask | undefined
  setAttached(task?: VexoTask): void
  /** takes something along and opens the panel, so that people say what they want with it */
  attach(task: VexoTask): void

  ask(question: string, options?: AskOptions): void
  /** lets it do a task, in a conversation of its own */
  handover(task: VexoTask): void
  /** says yes or no to what waits */
  answer(confirms: string[], yes: boolean): void
  /** answers what it asked, one text for each question */
  reply(ask: string, answers: string[]): void
  stop(): void
  setApproval(mode: ApprovalMode): Promise<void>

  /** whether the person has allowed the AI providers, or none is asked */
  consentOk: boolean
  /** said "Not now" */
  consentDeclined: boolean
  askConsent(whenGiven?: () => void, whenRefused?: () => void): void

  /** hears what it changes while it goes on; answers with what ends that */
  onLive(hear: (event: VexoLiveEvent) => void): () => void
}

export interface AskOptions {
  /** false leaves the panel as it is */
  open?: boolean
  /** begins a new conversation */
  fresh?: boolean
  task?: VexoTask
}

export type VexoLiveEvent = Extract<VexoRunEvent, { t: 'act' | 'acted' | 'refresh' }> | { t: 'end' }

export const VexoContext = createContext<Vexo | undefined>(undefined)

/** The assistant; none where its module isn't there. */
export const useVexo = () => useContext(VexoContext)

/** Whether it can be asked something here: what offers it shows nothing otherwise. */
export function useVexoReady() {
  const boot = useVexo()?.boot
  return Boolean(boot?.ready && !boot.blocked && boot.mode !== 'off')
}
