import { writtenSo } from '../reading/written-so'

// "Tell Sumi line 3 is down and …": orders that are for the assistant by their words alone, the surest first. What else may be one,
// `for-assistant.ts` knows from what was learned.

/** Whatever stands before it */
export const REMINDS_ME = writtenSo(
  '^remind me (?!of\\b|wh|how\\b)\\S',
  '|^(?:\\S+ ){0,3}(?:amake|আমাকে) .*(?:mone kor|মনে কর)',
)

/** Behind whatever everybody is told */
export const MAKES_ME = /^(?:add|make|create|set|give) me an? (?:task|note|reminder|to-?do)(?!\p{L})/iu

/** "… and ask Tasnim if she did": did what? */
export const ASKS_NOTHING =
  'ask \\p{L}+ (?:if|whether) (?:s?he|they) (?:did|does|has|is|was|can|will)(?=[^\\p{L}\\p{N}]*$)'
/** Unless “to …” stands before it, which may go on with one more thing to do */
export const ONLY_HERE = writtenSo(
  '^(?:(?:(?:mark|make|set|flag) (?:it|this|that|the message) (?:as )?(?:urgent|important|high)',
  '|(?:pin|translate) (?:it|this|that|the message)',
  '|(?:(?:say|write|send) (?:it|this|that) )?in (?:bangla|bengali|english)',
  '|correct (?:it|this|that) to \\d{1,2}(?=[^\\p{L}\\p{N}]*$)',
  `|${ASKS_NOTHING}`,
  '|deduct|wait for (?:his|her|their|an?|the) (?:answer|reply)',
  '|(?:note|write|put|keep) (?:it|this|that) (?:down )?in (?:his|her|their) (?:file|record|profile)',
  '|(?:then )?show me (?:his|her|their))(?![\\p{L}\\p{N}])',
  '|(?:remind me|(?:suggest|offer|propose) (?:the )?(?:\\d|another|an? other|next)))',
)

/** Behind a whole sentence; to “check the needles” may be theirs. */
export const ORDERS = writtenSo(
  '^(?:(?:approve|decline|reject) \\S',
  '|log (?:an?|my|the) (?:phone )?call(?!\\p{L})',
  '|(?:ask|apply|request|book)(?: me)?(?: for)? (?:\\S+ ){0,4}?(?:leave|off|chh?uti)(?!\\p{L})',
  '|(?:put|mark|enter) me (?:\\S+ ){0,3}?(?:leave|off)(?!\\p{L})',
  '|(?:take|get) (?:\\S+ ){0,4}?(?:leave|day|days|off) (?:\\S+ ){0,3}?for me(?!\\p{L})',
  '|(?:put|add|enter|note|save|write) (?:\\S+ ){1,4}?(?:in|to|on|into) my (?:calendar|diary|list|tasks?|to-?dos?)(?!\\p{L})',
  '|(?:add|make|create|set) (?:me )?an? (?:task|note|reminder|to-?do)(?!\\p{L})',
  '|(?:move|push|shift|postpone) my (?:\\p{L}+ )?(?:tasks?|items?|work|to-?dos?)(?!\\p{L})',
  '|(?:close|reopen) (?:it|this|that|the) (?:one|task|item)(?!\\p{L})',
  '|mark (?:it|this|that|the \\S+)(?: one| task| item)? (?:as )?(?:done|finished|closed|completed?)(?!\\p{L}))',
  '|^(?:\\S+ ){0,3}(?:chh?uti|ছুটি) ?(?:ta |টা )?(?:approve|reject|manjur|monjur|batil|cancel|অ্যাপ্রুভ|এপ্রুভ|অনুমোদন|মঞ্জুর|বাতিল|রিজেক্ট) (?:kor|কর)(?!t|তে)',
  '|^(?:\\S+ ){0,3}(?:chh?uti|ছুটি) (?:nao|nen|nin|নাও|নেন|নিন)(?![\\p{L}\\p{M}])',
  '|^(?:\\S+ ){0,3}(?:chh?uti|ছুটি)(?:r|র)? (?:jonn?o |জন্য )?(?:apply|abedon|dorkhasto|request|আবেদন|দরখাস্ত|অ্যাপ্লাই) (?:kor|কর)(?!t|তে)',
)

/** Behind what tells how things stand, it may be for either: they hear that it was taken for a part of the message. */
export const SHOWS_ME =
  /^(?:(?:show|list|find|look up|summari[sz]e|search|publish|post|add|log|record|register|submit|file) |(?:give|tell|send) me )/i
