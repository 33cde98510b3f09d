/*
 * Guards the rule that no two kinds of notice share a colour.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import { NOTICE_KINDS } from '../../../model/notices/notice'
import { NoticeKindIcon } from './notice-kind-icon'

test('each kind of notice is known by a colour of its own', () => {
  const { container } = render(NOTICE_KINDS.map(kind => <NoticeKindIcon key={kind} kind={kind} />))
  // Reads the inline style of each icon's outermost element, so the colour has to stay there; an
  // empty string would mean that none was set.
  const colors = [...container.children].map(icon => (icon as HTMLElement).style.color)
  expect(colors).not.toContain('')
  expect(new Set(colors).size).toBe(NOTICE_KINDS.length)
})
