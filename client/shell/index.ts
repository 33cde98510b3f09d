export { type AppContext, type Go, useApp } from './app/app-context'
