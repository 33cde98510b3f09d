/*
 * Describes the projects module to the client as plain data: its page, its places in the
 * navigation, on the home page and in search, and the subpages that belong under its lists. The
 * two load functions fetch their code with import() when they are called, so reading this
 * description doesn't pull the pages in.
 */
import { CircleCheck, FolderKanban, SquareCheck } from 'lucide-react'
import type { ClientModule } from '../core/client-module'

/**
 * Page ids such as 'projects.issues' are repeated as text in the navigation, the subpages and the
 * search, so a renamed page has to be changed in each of them. What a person needs is set entry by
 * entry: the Projects group asks for 'member', My work names no need, and a single item is open to
 * a 'guest'.
 */
export const projects: ClientModule = {
  name: 'projects',
  pages: {
    projects: {
      may: { area: 'projects' },
      // import() gives the whole module, so the component is picked out by its name.
      load: () => import('./projects-module').then(({ ProjectsModule }) => ProjectsModule),
    },
  },
  navigation: [
    { section: '', at: 2, id: 'mywork', label: 'My work', page: 'projects.mywork', icon: CircleCheck },
    {
      section: 'Work',
      at: 1,
      id: 'projects',
      label: 'Projects',
      icon: FolderKanban,
      desc: 'Tasks for every team, projects, goals and insights',
      need: 'member',
      children: [
        { at: 1, id: 'pj-items', label: 'Items', page: 'projects.issues' },
        { at: 2, id: 'pj-calendar', label: 'Calendar', page: 'projects.calendar' },
        { at: 3, id: 'pj-list', label: 'Projects', page: 'projects.list' },
        { at: 4, id: 'pj-goals', label: 'Goals', page: 'projects.goals' },
        { at: 5, id: 'pj-insights', label: 'Work insights', page: 'projects.insights' },
        { at: 6, id: 'pj-settings', label: 'Teams and labels', page: 'projects.settings' },
      ],
    },
  ],
  home: [
    {
      at: 2,
      need: 'member',
      // Imported from its own file, so the home page can show this section without asking for the
      // projects page.
      load: () => import('./my-work/your-work-section').then(({ YourWorkSection }) => YourWorkSection),
    },
  ],
  subpages: {
    'projects.issue': {
      under: 'projects.issues',
      detail: 'Item',
      noun: 'the item',
      // guests have items too
      need: 'guest',
      found: { icon: SquareCheck, tone: 'info' },
    },
    'projects.project': {
      under: 'projects.list',
      detail: 'Project',
      noun: 'the project',
      need: 'member',
      found: { icon: FolderKanban, tone: 'violet' },
    },
  },
  search: {
    actions: [
      {
        at: 1,
        label: 'Add something to do',
        words: 'task todo item',
        page: 'projects.mywork',
        need: 'member',
      },
      { at: 2, label: 'New project', page: 'projects.list' },
    ],
    pages: [
      { at: 2, label: 'My work: everything waiting on me', page: 'projects.mywork' },
      { at: 4, label: 'Items: tasks for every team', page: 'projects.issues' },
      { at: 5, label: 'Work calendar: items and project dates by day', page: 'projects.calendar' },
      { at: 6, label: 'Projects', page: 'projects.list' },
      { at: 7, label: 'Goals', page: 'projects.goals' },
      { at: 8, label: 'Work insights', page: 'projects.insights' },
      { at: 9, label: 'Teams and labels', page: 'projects.settings' },
    ],
  },
}
