/*
 * Checks how a typed instruction is split into the group it is meant for and the message itself.
 * toldSome tries its sentence patterns on the whole instruction and gives both parts, or nothing
 * where no group can be told. isForSome looks only at how a text begins, for cases where a group
 * is plainly meant but its name has no clear end. Both work on the words alone, so no company has
 * to be opened.
 */
import { expect, test } from 'vitest'
import { isForSome, toldSome } from './told-some'

// Each row has the sentence, the group and the message. A message without a group means everybody:
// in “everyone in the factory”, “factory” is matched as a name, but WHOLE knows it as the entire
// company and drops it. Neither of the two means that no group was understood, as with “my line
// leader”, who is one person. Names are also tidied: “my line” becomes “my team”, and “cutting
// team and the sewing team” becomes “cutting and sewing”.
test.each([
  ['send a msg to everybody in sewing that lunch is at 1', 'sewing', 'lunch is at 1'],
  ['send everyone in sewing a message that lunch is at 1', 'sewing', 'lunch is at 1'],
  ['tell all staff in the cutting section to come at 7', 'cutting', 'come at 7'],
  // “all” is heard as everybody
  ['notify everybody production staff fire drill on sunday 11am', 'production', 'fire drill on sunday 11am'],
  ['let everyone on line 2 know we start at 7', 'line 2', 'we start at 7'],
  ['tell the cutting team and the sewing team that we work', 'cutting and sewing', 'we work'],
  ['message everybody in line 3: come at 7', 'line 3', 'come at 7'],
  ['tell everyone on line 3 to stay until 8 pm', 'line 3', 'stay until 8 pm'],
  [
    'let everyone working on the night shift know that the bus comes at 6',
    'night shift',
    'the bus comes at 6',
  ],
  ['send a notice to all staff: lunch is at 1', undefined, 'lunch is at 1'],
  ['tell everybody under Nusrat to stay until 8', 'Nusrat', 'stay until 8'],
  ['tell everyone with a laptop to update it', 'a laptop', 'update it'],
  ['tell everyone on probation that they get no bonus', 'probation', 'they get no bonus'],
  ['tell everybody women that the creche opens', 'women', 'the creche opens'],
  ['tell everyone on friday that lunch is at 1', undefined, undefined],
  ['send a msg to everyone in the factory that lunch is at 1', undefined, 'lunch is at 1'],
  ['write to everyone in my team that lunch is at 1', 'my team', 'lunch is at 1'],
  ['tell all line leaders and supervisors to send it', 'line leaders and supervisors', 'send it'],
  ['tell the supervisors and all mechanics we start', 'supervisors and all mechanics', 'we start'],
  ['let my managers know that i travel', 'managers', 'i travel'],
  ['operator der bolo mask porte', 'operator', 'mask porte'],
  ['অপারেটরদের জানাও রবিবার বেতন হবে', 'অপারেটর', 'রবিবার বেতন হবে'],
  ['tell the girls in sales to come up', 'girls in sales', 'come up'],
  ['tell my line to stay till 7', 'my team', 'stay till 7'],
  ['tell my line leader to check the needle log', undefined, undefined],
  ["tell nusrat jahan's team to come at 7", "nusrat jahan's team", 'come at 7'],
  ['nusrat er team ke bolo kal 7 tay ashte', 'nusrat er team', 'kal 7 tay ashte'],
  ['নুসরাতের টিমকে বলো কাল ৭টায় আসতে', 'নুসরাতের টিম', 'কাল ৭টায় আসতে'],
  ['tell all operators to wear masks', 'operators', 'wear masks'],
  ['message to all supervisors: sheets by 5', 'supervisors', 'sheets by 5'],
  ['notice for all operators: wear masks', 'operators', 'wear masks'],
  ['tell all merchandiser applicants we moved', 'merchandiser applicants', 'we moved'],
  ['tell all my leads that we have a new price', 'leads', 'we have a new price'],
  ['tell all we have visitors today', undefined, undefined],
  // by itself, “people” would be anybody, and “it” no name
  ['tell the people team that two of them leave', 'people team', 'two of them leave'],
  ['tell everyone in the people department we hire', 'people team', 'we hire'],
  ['tell the IT team to lock the account', 'IT team', 'lock the account'],
  ['tell the store guys we count on friday', 'store guys', 'we count on friday'],
  ['send the management team a message that we cut jobs', 'management team', 'we cut jobs'],
  ['IT team ke bolo server bondho', 'IT team', 'server bondho'],
  ['আইটি টিমকে জানাও সার্ভার বন্ধ', 'আইটি টিম', 'সার্ভার বন্ধ'],
  ['tell the whole team lunch is at 1', undefined, undefined],
  ['tell the team the IT people come on friday', undefined, undefined],
  ['tell everybody the IT team comes on friday', undefined, undefined],
  ['productioner sobai ke janao kal 7 tay shuru', 'production', 'kal 7 tay shuru'],
  ['sob operator ke bolo mask porte', 'operator', 'mask porte'],
  ['সব অপারেটরকে বলো মাস্ক পরতে', 'অপারেটর', 'মাস্ক পরতে'],
  ['sob staff ke bolo mask porte', undefined, undefined],
  ['sewing er sobai ke ekta msg pathiye dao je kal 7 tay ashte hobe', 'sewing', 'kal 7 tay ashte hobe'],
  ['everybody in sewing ke bolo je kal chuti', 'sewing', 'kal chuti'],
  ['line 3 er sobaike bolo kal chuti', 'line 3', 'kal chuti'],
  ['office er sobaike janao kal chuti', undefined, 'kal chuti'],
  ['সেলাইয়ের সবাইকে মেসেজ পাঠাও যে কাল ছুটি', 'সেলাই', 'কাল ছুটি'],
  ['কাটিং সেকশনের সবাইকে বলো: কাল ছুটি', 'কাটিং সেকশন', 'কাল ছুটি'],
])('“%s” is for “%s”', (said, whom, text) => {
  // The patterns are normalized to NFKC when they are built, and toldSome doesn't normalize what
  // it gets, so the caller has to. Otherwise a Bangla letter written as one code point wouldn't
  // match the same letter written as two.
  const told = toldSome(said.normalize('NFKC'))
  // Both sides are brought to one form, so that only the words are compared and not how their
  // letters are encoded.
  expect(told?.whom?.normalize('NFC')).toBe(whom?.normalize('NFC'))
  // This tells the two kinds of missing group apart: whom is undefined for everybody as well as
  // for a sentence that wasn't understood, but only the latter has no text either.
  expect(told?.text.normalize('NFC')).toBe(text?.normalize('NFC'))
})

test.each([
  ['in washing lunch is at 1', true],
  ['on line 3 come at 7', true],
  ['women come at 7', true],
  ['in january we start at 9', false],
  ['on sunday we start at 9', false],
  ['with immediate effect we start at 9', false],
  ['lunch is at 1 in the sewing hall', false],
])('whether “%s” is only for some: %s', (text, isSome) => expect(isForSome(text)).toBe(isSome))
