import { createContext, useContext } from 'react'
import type { Boot } from '../../model/shell/boot'

/** The signed-in session, as the sign-in gate hands it to every screen. */
export interface AuthSession {
  boot: Boot
  /** the address's parameters when the gate opened */
  params: Record<string, string>
  signOut(): Promise<void>
  /** Reads the boot record again. */
  reload(): Promise<void>
  /** Signs in again with another token, to change the company; there they begin at a page, or at home. */
  switchTo(token: string, page?: string): Promise<void>
}

export const AuthContext = createContext<AuthSession | undefined>(undefined)

/** Nothing outside the gate. */
export const useAuth = () => useContext(AuthContext)
