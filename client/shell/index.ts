export { type AppContext, useApp } from './app/app-context'
