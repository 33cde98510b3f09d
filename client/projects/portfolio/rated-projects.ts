import type { Project } from '../../../model/projects/project'
import { type ProjectRating, rateProject, TONE_ORDER } from '../../../model/projects/rate-project'

export type ProjectSection = 'active' | 'finished' | 'archived'

export interface RatedProject {
  project: Project
  rating: ProjectRating
}

/** The projects of a section; among the active ones those that need a look come first. */
export function ratedProjects(projects: Project[], section: ProjectSection, today: string): RatedProject[] {
  const rated = projects
    .filter(project => sectionOf(project) === section)
    .map(project => ({ project, rating: rateProject(project, today) }))
  return section === 'active' ? rated.sort((one, other) => urgency(one) - urgency(other)) : rated
}

function sectionOf({ archived, status }: Project): ProjectSection {
  if (archived) return 'archived'
  return status === 'done' || status === 'canceled' ? 'finished' : 'active'
}

/** What stands well and what nobody has said anything about keep their order among each other. */
const urgency = ({ rating: { tone } }: RatedProject) => Math.min(TONE_ORDER[tone], TONE_ORDER.good)
