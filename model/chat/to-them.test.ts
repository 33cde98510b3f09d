/*
 * Fixes how a sentence told about somebody reads once it reaches that person: “she can leave” has
 * to arrive as “you can leave”. toThem answers with a list, because a pronoun may mean the reader
 * or somebody else in the sentence; asOneOfThem settles on one string for several readers.
 * inSentences takes such a turning function and also splits off what is to be said or asked.
 * withName, withOtherNamed and besideReader go the opposite way, putting a name where a pronoun
 * stood, and give undefined where they have no pronoun to replace.
 */
import { expect, test } from 'vitest'
import type { Named } from './others-named'
import { asOneOfThem, besideReader, inSentences, toThem, withName, withOtherNamed } from './to-them'

/**
 * The one person whom toThem is told about in these tests. Her g decides rows that differ in one
 * word: in “Rahima resigned and that she leaves in May” the “she” stays with her, while “he” in
 * the same place can't be Rahima and becomes “You leave in May”.
 */
const RAHIMA: Named = { name: 'Rahima', g: 'f' }

test.each([
  ['she can leave', ['you can leave']],
  ['her leave is approved', ['your leave is approved']],
  ['he got the order', ['you got the order']],
  ['tell me why his is late', ['tell me why yours is late']],
  ['the lead is his again', ['the lead is yours again']],
  ['Rahima is hers now and she wants a price', ['Rahima is yours now and she wants a price']],
  ['what Rahima said about her pay', ['can you tell me what Rahima said about her pay?']],
  ['azad is hers now', ['azad is yours now']],
  // nobody visits himself
  ['a buyer will visit him on Sunday', ['a buyer will visit you on Sunday']],
  [
    'which days they are short of people',
    [
      'can you tell me which days you are short of people?',
      'can you tell me which days they are short of people?',
    ],
  ],
  [
    'Rahima is off, can she send somebody',
    ['Rahima is off, can you send somebody', 'Rahima is off, can she send somebody'],
  ],
  ['Rahima will sit at her machine', ['Rahima will sit at your machine', 'Rahima will sit at her machine']],
  ['she still has to sign her form', ['you still have to sign your form']],
  ["he isn't late", ["you aren't late"]],
  ['i want to see him at 4', ['i want to see you at 4']],
  ['if he can come at 3', ['can you come at 3?']],
  ['is she coming at 3', ['are you coming at 3', 'is she coming at 3']],
  ['if Rahima was angry with me', ['can you tell me if Rahima was angry with me?']],
  ['i feel better and ask if i should come', ['i feel better. Should I come?']],
  ['Rahima is sick and ask her to come', ['Rahima is sick. Please come', 'Rahima is sick. Ask her to come']],
  ['if he can come. I need him', ['can you come? I need you']],
  // no order, so that they are asked, and nobody else
  ['the belt costs 900 and ask if he can pay', ['the belt costs 900. Can you pay?']],
  ['good morning and ask if her back is better', ['good morning. Can you tell me if your back is better?']],
  ["come to me when she's done", ['come to me when you are done']],
  ['if i can leave at 4, i have to see a doctor', ['can I leave at 4? I have to see a doctor']],
  ['if i can come, i will call', ['if i can come, i will call']],
  [
    'if the bank said anything, need to know by 5',
    ['can you tell me if the bank said anything? I need to know by 5'],
  ],
  ['if she finished her report', ['can you tell me if you finished your report?']],
  ['if the collar is approved', ['can you tell me if the collar is approved?']],
  ['if i am late start without me', ['if i am late start without me']],
  ['if i can leave at 4', ['can I leave at 4?']],
  ['whether we can meet at 10.', ['can we meet at 10?']],
  ['if I have to come', ['can you tell me if I have to come?']],
  ['what i should do first', ['what should I do first?']],
  ['when we can see her', ['when can we see you?']],
  ['if i am late he should start', ['if i am late you should start']],
  ['if we finish early we go home', ['if we finish early we go home']],
  [
    'she passed the test and gets her letter on Sunday',
    ['you passed the test and get your letter on Sunday'],
  ],
  [
    "if the costing can wait, the mill hasn't answered",
    ["can you tell me if the costing can wait? The mill hasn't answered"],
  ],
  ['whose turn it is to call', ['can you tell me whose turn it is to call?']],
  [
    'the samples are late and she is angry',
    ['the samples are late and you are angry', 'the samples are late and she is angry'],
  ],
  ['for the inspection report', ['can I have the inspection report, please?']],
  ['for lunch on Sunday', ['can we have lunch on Sunday?']],
  [
    'if she needs help with “Mst. Nasrin Akter”',
    ['can you tell me if you need help with “Mst. Nasrin Akter”?'],
  ],
  ['5 operator applications wait for her', ['5 operator applications wait for you']],
  ['come now or call me if she can’t', ['come now or call me if you can’t']],
  ['wait for her', ['wait for you', 'wait for her']],
  ['Rahima hurt her hand', ['Rahima hurt her hand']],
  ['if Rahima finished her work', ['can you tell me if Rahima finished her work?']],
  ['the driver waits for her', ['the driver waits for you']],
  ['he can take her shift', []],
  // of two people, only one reads it
  ['his brother is here and he is waiting for him', []],
  ['her mother called and wants her to call her', []],
  ['her sister called me and that she should call her back', []],
  ['she has to bring her card with her', ['you have to bring your card with you']],
  ['Rahima wants to see her', ['Rahima wants to see you']],
  ['Rahima takes her place', ['Rahima takes your place']],
  ['if Rahima told her about it', ['can you tell me if Rahima told you about it?']],
  [
    'Rahima is sick and she has to take her machine',
    [
      'Rahima is sick and you have to take her machine',
      'Rahima is sick and you have to take your machine',
      'Rahima is sick and she has to take her machine',
    ],
  ],
  // said without a comma, it is as with one
  ['Rahima is away tomorrow he must do it himself', ['Rahima is away tomorrow, you must do it yourself']],
  [
    'Rahima is sick she needs to cover line 2',
    ['Rahima is sick, you need to cover line 2', 'Rahima is sick, she needs to cover line 2'],
  ],
  ['Rahima is off because she has to see a doctor', ['Rahima is off because she has to see a doctor']],
  ['Rahima is sure she can do it', ['Rahima is sure she can do it']],
  ['Rahima has lost the list she must sign', ['Rahima has lost the list she must sign']],
  ['tar chuti approve hoise', ['apnar chuti approve hoise']],
  ['or chuti approve hobe na', ['apnar chuti approve hobe na']],
  ['or machine ta nosto', ['apnar machine ta nosto']],
  ['বিকেল ৫টার মধ্যে তার পাইপলাইন আপডেট করবেন', ['বিকেল ৫টার মধ্যে আপনার পাইপলাইন আপডেট করবেন'.normalize('NFC')]],
  ['bikel 5 tar moddhe or leads gulo dekhben', ['bikel 5 tar moddhe apnar leads gulo dekhben']],
  ['sample gulo unar nijer kache rakhben', ['sample gulo apnar nijer kache rakhben']],
  ['sokal 9 tar meeting e ashben', ['sokal 9 tar meeting e ashben']],
  ['Rahima ke tar nijer leads diben', ['Rahima ke tar nijer leads diben']],
  ['or call me at 5, please', ['or call me at 5, please']],
  ['or kaj ta ses korben', ['apnar kaj ta ses korben']],
  ['or chuti ta hobe na, kaj beshi', ['apnar chuti ta hobe na, kaj beshi']],
  ['o kal ashbe kina', ['apni kal ashben kina']],
  ['ও কেমন আছে', ['আপনি কেমন আছেন', 'ও কেমন আছে']],
  ['ami kal or sathe kotha bolbo', ['ami kal apnar sathe kotha bolbo']],
  ['keno o kal ashe nai', ['keno apni kal ashen nai']],
  ['কেন ও গতকাল দেরি করেছে', ['কেন আপনি গতকাল দেরি করেছেন'.normalize('NFC')]],
  ['kobe uni ashben', ['kobe apni ashben']],
  ['keno o late', ['keno apni late']],
  ['kal o porshu ashben', ['kal o porshu ashben']],
  ['if shes coming tomorrow', ['are you coming tomorrow?']],
  [
    'how many pieces they finished today',
    [
      'can you tell me how many pieces you finished today?',
      'can you tell me how many pieces they finished today?',
    ],
  ],
  ['how many people you need on saturday', ['can you tell me how many people you need on saturday?']],
  ['সে কাল আসবে', ['আপনি কাল আসবেন', 'সে কাল আসবে']],
  ['she kal ot korbe kina', ['apni kal ot korben kina']],
  ['she doesnt need to come', ["you don't need to come"]],
  ['I need her n Moriom', ['I need you n Moriom']],
  // what depends on something asks nothing
  ['that if she is late again, I tell the owner', ['if you are late again, I tell the owner']],
  ['the meeting moved to 4', ['the meeting moved to 4']],
  // two things at once
  ['he forgot his calls and that I need them', ['you forgot your calls and I need them']],
  ['I am away on monday and that he signs the cheques', ['I am away on monday and you sign the cheques']],
  ['come to my room and to bring the files', ['come to my room and bring the files']],
  ['come at 7 but not to tell anybody', ['come at 7 but don’t tell anybody']],
  ['not to be late and to bring the files', ['please don’t be late. Please bring the files']],
  ['her leave is fine and to bring her card', ['your leave is fine. Please bring your card']],
  ['the cards are ready and to hand them out', ['the cards are ready. Please hand them out']],
  ['come at 7 and that her leave is fine', ['come at 7. Your leave is fine']],
  [
    'if he can come and whether his passport is valid',
    ['can you come? Can you tell me whether your passport is valid?'],
  ],
  ['if he can come and how much it costs', ['can you come? Can you tell me how much it costs?']],
  ['if it came and if it is ok', ['can you tell me if it came and if it is ok?']],
  ['for the report and to call me', ['can I have the report, please? Please call me']],
  ['Rahima is off and ask if i can get somebody', ['Rahima is off. Can I get somebody?']],
  ['2 ta sui nai ar jiggesh koro ki korbo', ['2 ta sui nai. Ki korbo?']],
  ['২টা সুই নাই আর জিজ্ঞেস করো কী করব', ['২টা সুই নাই। কী করব?']],
  ['Rahima chole geche ar jiggesh koro or jaygay ke boshbe', ['Rahima chole geche. Tar jaygay ke boshbe?']],
  ['azad taka diyeche, baki ta koi jiggesh koro', ['azad taka diyeche. Baki ta koi?']],
  ['the order will be late, and ask if we can fly half', ['the order will be late. Can we fly half?']],
  // whoever was named before may be meant, and nobody whom it doesn't fit
  ['Rahima resigned and that she leaves in May', ['Rahima resigned. She leaves in May']],
  ['Rahima resigned and that he leaves in May', ['Rahima resigned. You leave in May']],
  ['my mother fell and that she is in hospital', ['my mother fell and she is in hospital']],
  ["I can't come as my son is ill and he needs me", ["I can't come as my son is ill and he needs me"]],
  [
    'whether she can cover for Rahima while she is away',
    ['can you cover for Rahima while she is away?', 'can you cover for Rahima while you are away?'],
  ],
  ['Rahima is back and wants to talk to her', ['Rahima is back and wants to talk to you']],
  // whoever works elsewhere
  [
    'I spoke to azad rahman and will send him the samples',
    ['I spoke to azad rahman and will send him the samples'],
  ],
  ['I met Azad yesterday and will call him', ['I met Azad yesterday and will call him']],
  [
    'I called azad and will send him the samples',
    ['I called azad and will send you the samples', 'I called azad and will send him the samples'],
  ],
  [
    'I got the order from azad, 63k, and ask if i can give him 3%',
    [
      'I got the order from azad, 63k. Can I give you 3%?',
      'I got the order from azad, 63k. Can I give him 3%?',
    ],
  ],
  ['I got Salma Parvin and will call her', ['I got Salma Parvin and will call her']],
  ['I spoke to hr about her leave', ['I spoke to hr about your leave']],
  ['I called twice and will see her on sunday', ['I called twice and will see you on sunday']],
  ['I got new needles and will call her', ['I got new needles and will call you']],
  ['I spoke to rahima about his leave', ['I spoke to rahima about your leave']],
  // whom, and not whose
  ['I gave her two days off', ['I gave you two days off']],
  ["I can't give her leave", ["I can't give you leave"]],
  ['I am sorry for shouting at her yesterday', ['I am sorry for shouting at you yesterday']],
  ['I need her Friday', ['I need you Friday']],
  ['I need her Friday report', ['I need your Friday report']],
  ['I told her twice', ['I told you twice']],
  ['I helped her mother', ['I helped your mother']],
  [
    'ask her sister if she wants to work here',
    ['ask your sister if she wants to work here', 'ask your sister if you want to work here'],
  ],
  ['Rahima wants her machine', ['Rahima wants your machine', 'Rahima wants her machine']],
  ['Rahima needs his help', ['Rahima needs your help']],
  ['ami take 2 din chuti dibo', ['ami apnake 2 din chuti dibo']],
  ['আমি তাকে কাল ডাকব', ['আমি আপনাকে কাল ডাকব']],
  ['take 2 days off', ['take 2 days off']],
  ['I told her manager', ['I told your manager']],
  ['I sent her reports', ['I sent you reports', 'I sent your reports']],
  ['she must send her report today', ['you must send your report today']],
  // one thing
  ['go to the store and ask if it came', ['go to the store and ask if it came']],
  ['the operators are late and tell them to hurry', ['the operators are late and tell them to hurry']],
  ['I want to see it and to talk', ['I want to see it and to talk']],
  ['go to the bank and to the office', ['go to the bank and to the office']],
  ['we check that machine and that fabric', ['we check that machine and that fabric']],
  ['come at 7 and if it rains take a bus', ['come at 7 and if it rains take a bus']],
])('“%s” reads to them as %j', (told, ways) => {
  // No third argument is passed, so the reader may be “he” as well as “she”. toEqual also compares
  // the order of the list: for “wait for her” the reading with “you” has to come before the one
  // with “her”, and the right two the other way round would fail. An empty list is an answer of
  // its own, that no reading can be offered: in “he can take her shift” two people are spoken of,
  // and the words don't tell which of them reads it.
  expect(toThem(told, [RAHIMA])).toEqual(ways)
})

// The third argument tells what is known of the reader. With g “m” the word “she” doesn't fit him,
// and what follows from that depends on whether the sentence offers another woman.
test('who can’t be meant is told of somebody else', () => {
  const read = (told: string) => toThem(told, [RAHIMA], { g: 'm' })
  // Rahima is named and fits, so hers is the only reading and no “you” may be offered. Only “that”
  // is dropped and “and” stays, which keeps it one sentence. In the table above, “Rahima resigned
  // and that she leaves in May” is broken in two instead, so the joining has to be checked along
  // with the pronoun.
  expect(read('Rahima has fever and that she needs a doctor')).toEqual([
    'Rahima has fever and she needs a doctor',
  ])
  // Nobody is named here, so the mismatch alone doesn't rule the reader out: “you” still comes
  // first and the untouched words are added behind it. Without g the same sentence gives just “you
  // can leave”, as the first row of the table above requires.
  expect(read('she can leave')).toEqual(['you can leave', 'she can leave'])
})

test.each([
  ['their salary comes tomorrow', 'your salary comes tomorrow'],
  ['they have to bring their cards', 'you have to bring your cards'],
  ['if they can come at 3', 'can you come at 3?'],
  ['how many people they need on saturday', 'how many people you need on saturday'],
  ['to update their leads before they leave', 'to update your leads before you leave'],
  ['come in with their cards', 'come in with your cards'],
  ['the buyers want their samples', 'the buyers want their samples'],
  ['call the buyers about their samples', 'call the buyers about their samples'],
  ['I want to see them at 4 about the bonus', 'I want to see you at 4 about the bonus'],
  ['I want to sit with them on Sunday at 11', 'I want to sit with you on Sunday at 11'],
  ["i'd like to see them tomorrow with their reports", "i'd like to see you tomorrow with your reports"],
  ['i need them in the showroom at 3', 'i need you in the showroom at 3'],
  ['the november salaries wait for them', 'the november salaries wait for you'],
  ['I will call them when the buyers send their list', 'I will call you when the buyers send their list'],
  ['Kamal wants to talk to them', 'Kamal wants to talk to you'],
  ['ami kal tader sathe kotha bolbo', 'ami kal apnader sathe kotha bolbo'],
  ['আমি তাদের সাথে কথা বলব', 'আমি আপনাদের সাথে কথা বলব'],
  ['I am not coming, they should start without me', 'I am not coming, you should start without me'],
  [
    "they're on line 3, Shirin will tell them what to do",
    "you're on line 3, Shirin will tell you what to do",
  ],
  [
    'they should bring their ids because someone from the bank comes to meet them',
    'you should bring your ids because someone from the bank comes to meet you',
  ],
  ['update their leads, Ayesha wants to see them', 'update your leads, Ayesha wants to see them'],
  ["their line is the best and I'm proud of them", "your line is the best and I'm proud of you"],
  [
    'mizan repairs their machines tonight, they should not switch them off',
    'mizan repairs your machines tonight, you should not switch them off',
  ],
  ['it was their fault', 'it was your fault'],
  ['the samples are late, they will come on sunday', 'the samples are late, they will come on sunday'],
  ['the buyers are here, they should get tea', 'the buyers are here, they should get tea'],
  ['send the cartons and check their labels', 'send the cartons and check their labels'],
  // those may be others, or things
  ['please call them', 'please call them'],
  ['I met the buyers and will call them', 'I met the buyers and will call them'],
  ['I will send them on sunday', 'I will send them on sunday'],
  ['ami buyerder bolbo tader sathe ashte', 'ami buyerder bolbo tader sathe ashte'],
  ['tara kokhon ashbe', 'apnara kokhon ashben'],
  ['তারা কখন আসবে?', 'আপনারা কখন আসবেন?'],
  ["when they'll be done", "when you'll be done"],
])('“%s” reads to each of several as “%s”', (told, read) => {
  // One string is compared, so there is no second reading to fall back on: a pronoun in doubt has
  // to come back as it was typed. No names are passed, and the buyers, samples or cartons must be
  // recognised from the sentence alone. A told question isn't always reworded, either: “how many
  // people they need on saturday” only gets its “you”, where toThem puts “can you tell me” before
  // such words.
  expect(asOneOfThem(told)).toBe(read)
})

test.each([
  ["she's sick and her machine is off", "Rahima's sick and her machine is off"],
  ['that her leave is approved', "that Rahima's leave is approved"],
  ['i want to see her at 4', 'i want to see Rahima at 4'],
  ['we need a blue sample for her, size M', 'we need a blue sample for Rahima, size M'],
  ['I have a meeting with her on Sunday', 'I have a meeting with Rahima on Sunday'],
  ['the driver forgot his phone', undefined],
  ['I gave the driver his phone', undefined],
  ['i met azad rahman and will call her', undefined],
  ['the meeting moved to 4', undefined],
  ['tar chuti lagbe', 'Rahima r chuti lagbe'],
  ['তার ছুটি লাগবে', 'Rahima-এর ছুটি লাগবে'],
  ['ami take chuti dibo', 'ami Rahima ke chuti dibo'],
  ['take 2 days off', undefined],
  ['se jeno kal ashe', 'Rahima jeno kal ashe'],
])('“%s”, of Rahima, is %j', (said, named) => {
  // undefined says that no name was put in. toBe tells that from the unchanged sentence, so giving
  // back what was typed would fail in these rows, even though it reads the same to a person.
  expect(withName(said, 'Rahima')).toBe(named)
})

// An order to pass something on disappears, and what was to be passed on becomes a sentence of its
// own: “tell them to bring” gives “Please bring”, “tell them not to be late” gives “Please don’t
// be late”, and “ask them who can come” gives “Who can come?”. This may happen only if “them” are
// the readers. In “call the buyers and tell them to pay” the buyers were named first, so the whole
// order stays. The two rows with “before they leave” differ only in what stands before: a table
// doesn't leave, so “they” must be the readers, but cartons may.
test.each([
  ['we start at 7, and tell them to bring their cards', 'we start at 7. Please bring your cards'],
  ['come at 4. tell them not to be late', 'come at 4. Please don’t be late'],
  ['the audit is on monday and ask them who can come', 'the audit is on monday. Who can come?'],
  ['line 3 is down, ask them if they can come', 'line 3 is down. Can you come?'],
  ['clean the table before they leave and lock it', 'clean the table before you leave and lock it'],
  ['the buyer is here and ask them to be quiet', 'the buyer is here. Please be quiet'],
  // the cartons may leave, too
  ['check the cartons before they leave', 'check the cartons before they leave'],
  // the buyers are told, and the store is asked
  ['call the buyers and tell them to pay', 'call the buyers and tell them to pay'],
  ['go to the store and ask if it came', 'go to the store and ask if it came'],
])('“%s”, told to several, reads as “%s”', (said, read) => {
  // asOneOfThem is handed over as the function that turns the words, so splitting and turning are
  // checked together. “if they can come” shows both: the order to ask is gone and a new sentence
  // begins with a capital, while “they” has become “you” and stands behind “can”.
  expect(inSentences(said, [], asOneOfThem)).toBe(read)
})

// “his wife” brings in a second person without a name. The word itself tells that she is a woman,
// and that is enough to say who “her” is later on.
test('somebody’s wife is she, and he is whoever reads it', () => {
  const said = 'his wife called and he should ring her'
  // A single entry is expected, as neither pronoun is left open: “his” and “he” are the reader,
  // and “her” can't be him. Where both people go by the same pronoun, as in “her mother called and
  // wants her to call her” in the first table, the answer is an empty list instead.
  expect(toThem(said, [], { g: 'm' })).toEqual(['your wife called and you should ring her'])
})

// “she” is kept here and the name goes to the second pronoun, as “Rahima” for whom and “Rahima's”
// for whose. That needs a sign of two different people: somebody who takes a place takes
// another's, but the card in “she brings her card” may well be her own, so that row gives
// undefined.
test.each([
  ['she works for her on monday', 'she works for Rahima on monday'],
  ['she takes her place', "she takes Rahima's place"],
  ['she brings her card', undefined],
])('“%s”, where Rahima is the other, is %j', (said, read) => {
  // withName would be wrong for these sentences, since it names the first pronoun. Mixing up the
  // two would make Rahima the one who works, and not the one who is worked for.
  expect(withOtherNamed(said, 'Rahima')).toBe(read)
})

// The third value in a row is the reader's g, and the pronoun that doesn't fit it gets the name.
// For a reader with “m”, “her” in “if he can see her at 3” must be Lamia; for one with “f”, “his
// mother” is “Asif's mother”. In the last row “he” fits the reader and nobody else is spoken of,
// so the result is undefined. “as const” keeps “m” and “f” as literal types, which would otherwise
// widen to string.
test.each([
  ['if he can see her at 3', 'Lamia', 'm', 'if he can see Lamia at 3'],
  ['if she can call his mother', 'Asif', 'f', "if she can call Asif's mother"],
  ['he can come', 'Lamia', 'm', undefined],
] as const)('of “%s”, only whoever its reader can’t be is %s', (said, name, reader, read) => {
  // The reader's own pronoun has to stay as typed: “if he can see Lamia at 3” still says “he”.
  // Turning that into “you” is left to toThem, so a result which already addressed the reader
  // would fail here.
  expect(besideReader(said, name, reader)).toBe(read)
})
