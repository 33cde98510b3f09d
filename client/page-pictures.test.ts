import { existsSync } from 'node:fs'
import { expect, test } from 'vitest'
import { modules } from './modules'
import { assembleNavigation } from './shell/navigation/navigation'
import { isPreviewId } from './ui/page-descriptions'

test('every row of the navigation can tell in a line and a picture what its page is for', () => {
  const rows = assembleNavigation(modules).entries.flatMap(entry => [entry, ...(entry.children ?? [])])
  const isDrawn = (id: string) =>
    ['light', 'dark'].every(theme => existsSync(`client/public/previews/${id}-${theme}.svg`))
  expect(rows.map(({ id }) => id).filter(id => !isPreviewId(id) || !isDrawn(id))).toEqual([])
})
