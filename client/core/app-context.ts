import { createContext, useContext } from 'react'
import type { Role } from '../../model/access'
import type { BootUser } from '../../model/shell/boot'
import type { Route } from './routes'

/** Who is looking and where they are: every page reads it. */
export interface AppContext {
  /** inside a page, as raised for that page's area */
  role: Role
  user: BootUser
  route: Route
  go: Go
  /** to the previous page, or to this one when there is none */
  back(page: string, params?: Route['params']): void
  openSearch(): void
  /** whether this person may open a page */
  allows(page: string): boolean
}

export type Go = (page: string, params?: Record<string, unknown>, options?: { replace?: boolean }) => void

export const AppCtx = createContext<AppContext | undefined>(undefined)

/** There is none outside the shell. */
export function useApp() {
  const app = useContext(AppCtx)
  if (!app) throw new Error('This belongs inside the app')
  return app
}
