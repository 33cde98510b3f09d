import { clinic } from './clinic'
import { coaching } from './coaching'
import { construction } from './construction'
import { garments } from './garments'
import { onlineShop } from './online-shop'
import type { Pack } from './pack'
import { pharmacy } from './pharmacy'
import { restaurant } from './restaurant'
import { software } from './software'
import { trading } from './trading'
import { travel } from './travel'

/** In the order in which people see them. */
export const PACKS: Pack[] = [
  garments,
  trading,
  onlineShop,
  pharmacy,
  clinic,
  restaurant,
  software,
  construction,
  coaching,
  travel,
]
