/*
 * Registers the grades page with its navigation entry, search words and profile card, so the
 * client can offer them without loading their code.
 */
import type { ClientModule } from '../core/client-module'

export const grades: ClientModule = {
  name: 'grades',
  areas: ['grades', 'people'],
  pages: {
    'people.grades': {
      may: { area: 'people' },
      // Imported only when load is called, then reduced to the component itself.
      load: () => import('./page/grades-page').then(({ GradesPage }) => GradesPage),
    },
  },
  navigation: [
    {
      into: 'people',
      children: [{ at: 4, id: 'p-grades', label: 'Grades', page: 'people.grades', need: 'manager' }],
    },
  ],
  search: {
    pages: [
      {
        at: 17,
        label: 'Grades: levels, pay bands and salary splits',
        words: 'ladder promotions increments',
        page: 'people.grades',
      },
    ],
  },
  profile: [
    {
      at: 0,
      load: () => import('./profile/profile-grade-card').then(({ ProfileGradeCard }) => ProfileGradeCard),
    },
  ],
}
