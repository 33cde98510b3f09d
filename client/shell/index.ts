export { type AppContext, type Go, useApp } from './app/app-context'
export type { Route } from './navigation/routes'
export { ProfileParts } from './profile-parts'
