/*
 * Offers the sections of the folder as a select. Its values are the stored names; only the labels
 * get spaces around the slash.
 */
import type { ComponentProps } from 'react'
import { FOLDER_SECTIONS } from '../../../model/secretarial/folder'
import { NativeSelect } from '../../ui/form/native-select'

export const SectionSelect = (props: Omit<ComponentProps<typeof NativeSelect>, 'children'>) => (
  <NativeSelect {...props}>
    {FOLDER_SECTIONS.map(section => (
      <option key={section} value={section}>
        {section.replace('/', ' / ')}
      </option>
    ))}
  </NativeSelect>
)
