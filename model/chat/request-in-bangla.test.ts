/*
 * Holds asRequestInBangla to its two duties: a wish reported about somebody is reworded as a
 * polite request to whoever reads it, and anything else comes back as it was typed. One table of
 * pairs feeds one assertion. Rows whose two sides are alike matter as much as the others, since
 * they guard against orders made out of statements, places, English, or work that a machine or
 * somebody named is to do.
 */
import { expect, test } from 'vitest'
import { asRequestInBangla } from './request-in-bangla'

// The position of a comma decides some rows. In “kal meeting hobe, 8tay ashte” the part behind it
// holds only a time before “ashte”, so it becomes “ashben”; without a comma “deri hobe ashte” has
// “hobe” right before the verb and stays. In “kal deri na korte” TO_DO finds “na” and “korte”
// apart, and behind() puts “na” after “korben”.
test.each([
  ['স্যাম্পলটা কাল সকালে রেডি রাখতে', 'স্যাম্পলটা কাল সকালে রেডি রাখবেন'],
  ['sample ta kal sokale ready rakhte.', 'sample ta kal sokale ready rakhben.'],
  ['kal deri na korte', 'kal deri korben na'],
  ['ekjon lok dite line 2 te', 'ekjon lok diben line 2 te'],
  ['কাল ৮টার আগে যেন আসে', 'কাল ৮টার আগে আসবেন'],
  ['kal uni jeno nijer report koren', 'kal nijer report korben'],
  ['jeno kal sokal 8 tay ashe', 'kal sokal 8 tay ashben'],
  ['kal jeno na ashe', 'kal ashben na'],
  ['jeno shonibar shomoy moto ashe', 'shonibar shomoy moto ashben'],
  ['যেন শনিবার সময় মতো আসে', 'শনিবার সময় মতো আসবেন'],
  ['machine 4 jeno na chalay', 'machine 4 chalaben na'],
  ['লাইন যেন পরিষ্কার রাখে', 'লাইন পরিষ্কার রাখবেন'],
  ['hasina ke jeno dake', 'hasina ke dakben'],
  ['jeno client er sathe kotha bole', 'client er sathe kotha bolben'],
  ['id card ar jeno na bhule', 'id card ar bhulben na'],
  ['taka na dite joto din invoice na dekhi', 'taka diben na joto din invoice na dekhi'],
  ['hasina jeno machine na chalay', 'hasina jeno machine na chalay'],
  ['nakshi bazar jeno robibarer moddhe taka dey', 'nakshi bazar jeno robibarer moddhe taka dey'],
  ['keu jeno machine na chalay', 'keu jeno machine na chalay'],
  ['machine jeno kaj kore', 'machine jeno kaj kore'],
  // somebody else is to come, a place, English, and what is no request
  ['সুমি যেন আসে', 'সুমি যেন আসে'],
  ['jeno mal ashe', 'jeno mal ashe'],
  ['মিটিং বাড়িতে', 'মিটিং বাড়িতে'],
  ['check the site', 'check the site'],
  ['কাল আসতে হবে', 'কাল আসতে হবে'],
  // the writer is late, or can't
  ['kal amar 2 ghonta deri hobe ashte', 'kal amar 2 ghonta deri hobe ashte'],
  ['ami parbo na kal sokale ashte', 'ami parbo na kal sokale ashte'],
  ['আমার কাল সমস্যা হবে অফিসে আসতে', 'আমার কাল সমস্যা হবে অফিসে আসতে'],
  ['আজ পারব না করতে', 'আজ পারব না করতে'],
  ['kal meeting hobe, 8tay ashte', 'kal meeting hobe, 8tay ashben'],
  ['kal ashte, ektu deri hobe', 'kal ashte, ektu deri hobe'],
  ['ami dhaka jacchi sample dite', 'ami dhaka jacchi sample dite'],
  ['bolte parbo na kobe ashbo', 'bolte parbo na kobe ashbo'],
  // why, more to do, or when may follow
  ['কাল ৭টায় আসতে, নাস্তা দেওয়া হবে', 'কাল ৭টায় আসবেন, নাস্তা দেওয়া হবে'],
  ['মেশিন পরিষ্কার করতে, তারপর আমাকে জানাতে', 'মেশিন পরিষ্কার করবেন, তারপর আমাকে জানাবেন'],
  ['age return joma dite, pore jorimana hobe', 'age return joma diben, pore jorimana hobe'],
  ['generator check korte karon kal bondho chilo', 'generator check korben karon kal bondho chilo'],
  ['কাউকে ছুটি না দিতে শনিবার পর্যন্ত', 'কাউকে ছুটি দেবেন না শনিবার পর্যন্ত'],
  ['টাকা না আসলে নতুন মাল না ছাড়তে', 'টাকা না আসলে নতুন মাল ছাড়বেন না'],
  ['লাইন ৭ বন্ধ রাখতে যতক্ষণ না মেশিন ঠিক হয়', 'লাইন ৭ বন্ধ রাখবেন যতক্ষণ না মেশিন ঠিক হয়'],
  ['fire door er kaj kobe shesh hobe janate', 'fire door er kaj kobe shesh hobe janaben'],
  ['sumaiya ke bolte interview 12 tay', 'sumaiya ke bolben interview 12 tay'],
])('“%s” is read as “%s”', (said, read) => {
  // Hasina is the only name passed, which is why “hasina jeno machine na chalay” stays. Both sides
  // are normalized because the function gives back NFC text when it changed something but the
  // typed text when it didn't.
  expect(asRequestInBangla(said, ['Hasina']).normalize('NFC')).toBe(read.normalize('NFC'))
})
