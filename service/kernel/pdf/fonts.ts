import { readFileSync } from 'node:fs'
import { remembered } from '../../../model/remembered'
import { openShapedFont } from './shaped-font'

/** Both weights hold Latin and Bengali letters, ৳, and digits of one width. */
export type Weight = 'regular' | 'bold'

/** Opened once for all documents. */
export const fontOf = remembered((weight: Weight) =>
  openShapedFont(readFileSync(new URL(`./fonts/${weight}.ttf`, import.meta.url))),
)
