/*
 * Declares the two stores of the research: suggestions, looked up by `st`, and runs, looked up by
 * `stage` or sorted by `started`.
 */
import type { ResearchRun, Suggestion } from '../../../model/compliance/suggestion'
import { kind } from '../../kernel/store/kind'

export const Suggestions = kind<Omit<Suggestion, 'id'>>('compliance_suggestion', {
  area: 'compliance',
  history: true,
  columns: ['st', 'at'],
  indexes: [['st']],
})

export const Runs = kind<Omit<ResearchRun, 'id'>>('compliance_research_run', {
  area: 'compliance',
  columns: ['stage', 'started'],
  indexes: [['stage'], ['started']],
})
