/** What people call the papers that they look for, read or sign. */
export const PAPERS_CALLED = [
  'contract',
  'agreement',
  'policy',
  'handbook',
  'licence',
  'certificate',
  'letter',
  'lease',
  'passport',
  'NID',
  'CV',
  'statement',
  'চুক্তি',
  'লাইসেন্স',
  'সার্টিফিকেট',
  'নীতিমালা',
]
