import type { ProjectsBoot } from '../../../model/projects/boot'

/** Those the person works in: new items go there. */
export const workTeams = (boot: ProjectsBoot) => boot.teams.filter(team => !team.limited)
