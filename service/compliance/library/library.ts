import type { Obligation } from './obligation'

export const OBLIGATIONS: Obligation[] = []
