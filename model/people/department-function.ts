/*
 * Guesses a department's function from its name, in English or Bangla. The known names and the
 * name asked about go through the same key, which drops case, punctuation and filler words, and
 * then have to match as a whole. A name that matches nothing gives undefined.
 */
import { normalForm } from '../normal-form'
import { FUNCTIONS } from './choices'

/**
 * Compared with words that are already normalised and in lower case, so entries have to be written
 * that way. The list must stand above `FUNCTION_OF`, which uses it through `departmentKey` while
 * the module loads.
 */
const SAY_NOTHING = ['and', 'the', 'department', 'dept', 'section', 'team', 'division', 'বিভাগ', 'শাখা', 'ও']

/** What companies here call the departments that do it, apart from the names that everybody can choose. */
const ALSO_CALLED: Record<string, string[]> = {
  Sales: ['sale', 'business development', 'retail', 'showroom', 'sales marketing', 'বিক্রয়', 'সেলস'],
  Marketing: ['brand', 'branding', 'digital marketing', 'communications', 'বিপণন', 'মার্কেটিং'],
  Operations: [
    ...['operation', 'ops', 'merchandising', 'commercial', 'store', 'stores', 'warehouse', 'inventory'],
    ...['supply chain', 'logistics', 'procurement', 'purchase', 'purchasing', 'delivery', 'transport'],
    ...['অপারেশন', 'অপারেশনস', 'মার্চেন্ডাইজিং', 'স্টোর', 'গুদাম', 'ক্রয়'],
  ],
  Production: [
    ...['factory', 'manufacturing', 'sewing', 'swing', 'cutting', 'finishing', 'packing', 'ironing'],
    ...['knitting', 'dyeing', 'washing', 'printing', 'embroidery', 'quality', 'quality control', 'qc'],
    ...['উৎপাদন', 'প্রোডাকশন', 'সুইং', 'কাটিং', 'ফিনিশিং', 'কোয়ালিটি'],
  ],
  Engineering: [
    ...['it', 'ict', 'information technology', 'tech', 'technology', 'software', 'development'],
    ...['প্রকৌশল', 'আইটি'],
  ],
  Design: ['creative', 'graphics', 'graphic design', 'ui ux', 'ডিজাইন'],
  Support: [
    ...['customer support', 'customer service', 'customer care', 'call center', 'call centre'],
    ...['গ্রাহক সেবা', 'কাস্টমার কেয়ার'],
  ],
  Finance: [
    ...['account', 'accounts', 'accounting', 'accounts finance', 'finance accounts', 'audit'],
    ...['হিসাব', 'হিসাবরক্ষণ', 'অর্থ', 'একাউন্টস', 'অ্যাকাউন্টস'],
  ],
  People: [
    ...['hr', 'hrm', 'human resource', 'human resources', 'hr admin', 'admin hr', 'hr compliance'],
    ...['মানবসম্পদ', 'মানব সম্পদ', 'এইচআর'],
  ],
  Administration: ['admin', 'management', 'office', 'security', 'প্রশাসন', 'অ্যাডমিন', 'এডমিন', 'নিরাপত্তা'],
}

/**
 * Each function is also found by its own name. If two names came to the same key, the later
 * function would win.
 */
const FUNCTION_OF = new Map(
  FUNCTIONS.flatMap(one => [one, ...(ALSO_CALLED[one] ?? [])].map(name => [departmentKey(name), one])),
)

/** What people of a department do, as far as its name tells. */
export const functionOfDepartment = (name: string) => FUNCTION_OF.get(departmentKey(name))

/** "HR & Admin Dept." is "hr admin" */
export function departmentKey(name: string) {
  // Combining marks count as part of a word, since Bangla vowel signs are marks and would
  // otherwise cut words apart.
  const words = normalForm(name)
    .toLowerCase()
    .split(/[^\p{L}\p{M}\d]+/u)
  // The split leaves an empty piece after a final full stop, which goes too. Word order stays, so
  // "hr admin" and "admin hr" are separate keys, and a name of filler words alone gives an empty
  // key.
  return words.filter(word => word && !SAY_NOTHING.includes(word)).join(' ')
}
