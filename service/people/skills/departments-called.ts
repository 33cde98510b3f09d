import { FUNCTIONS } from '../../../model/people/choices'

/** How factories here call theirs, beside the functions that everybody can choose. */
export const DEPARTMENTS_CALLED = [
  ...FUNCTIONS,
  ...['sewing', 'cutting', 'finishing', 'packing', 'ironing', 'quality', 'stores', 'accounts', 'HR'],
  ...['merchandising', 'maintenance', 'security', 'সুইং', 'কাটিং', 'ফিনিশিং', 'কোয়ালিটি'],
]
