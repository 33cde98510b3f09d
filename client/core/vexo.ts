import { createContext, useContext } from 'react'
import type { VexoPage } from '../../model/assistant/page'

/** What the rest of the app may ask of the assistant; its module provides it. */
export interface Vexo {
  /** what the assistant knew when it started; none until that arrived */
  boot?: { ready: boolean }
  refreshBoot(): void
  page: VexoPage
  /** whether the person has allowed the AI providers */
  consentOk: boolean
  askConsent(whenGiven: () => void): void
  /** opens the assistant with a question */
  ask(question: string): void
}

export const VexoContext = createContext<Vexo | undefined>(undefined)

/** The assistant; none where its module isn't there. */
export const useVexo = () => useContext(VexoContext)
