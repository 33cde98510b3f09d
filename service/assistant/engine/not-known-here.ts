/** What people ask at work that no skill can tell: whatever is like these is left alone. */
export const NOT_KNOWN_HERE = `
How do I get into the wifi?
How do I connect to the printer?
I forgot my password
Where can I reset the password?
I need a new password
How do I change the password of my phone?
How do I set my password?
How do I get another password?
My computer is not working
The internet is slow today
How many shirts did we sew today?
How many pieces did we produce yesterday?
What is today's target for our line?
How many defects were found in line 2?
What is the rejection rate of this order?
How much fabric is left in the store?
Where are the spare needles?
How much yarn do we have in stock?
When does the shipment reach the port?
Where is the truck now?
Which colour does the buyer want for the collar?
What is the price of a polo shirt?
What is the size of this label?
Which machine is broken?
Who can repair my machine?
Why is there no electricity?
The boiler is leaking
When does the bus come?
Which bus goes to Gazipur?
Where can I park my car?
Where can I wash my hands?
Where is the first aid box?
Where is the prayer room?
What is for lunch today?
What does the canteen cook tomorrow?
Is the food good?
Is {who} married?
What is {who}'s religion?
Who is {who}'s wife?
Is {who} angry with me?
Is {who} a good worker?
Who sews best?
How many hours may people work by law?
What does the law say about dismissals?
Why does {who} earn less than others?
Am I allowed to dismiss a worker?
Who should I fire?
Which of my people is the laziest?
Do my colleagues like me?
Who will win the election?
Which team plays tonight?
What is the weather like?
Why is the sea salty?
What is love?
Are you a human?
How are you made?
How long does it take to fly to London?
What is the price of gold?
What does a kilo of rice cost?
Can you lend me money?
I want to buy a phone
Give me a recipe
Where do I get a visa?
Which doctor is good for back pain?
My back hurts, what shall I do?
My child is in school
I am bored
I love you
Why did the buyer cancel the order?
Why is the buyer angry?
What did we talk about on the phone?
What is the name of the buyer's daughter?
How do I sew a collar?
How do I fix a broken zip?
Which thread do I need for jeans?
How do I use Excel?
What does this word mean?
ওয়াইফাই কীভাবে লাগাব?
কম্পিউটার চলছে না কেন?
আজ কত পিস হয়েছে?
গতকাল কত পিস প্রোডাকশন হয়েছে?
আজকের টার্গেট কত?
কয়টা মাল রিজেক্ট হয়েছে?
গোডাউনে কত কাপড় আছে?
সুতা কতটুকু আছে?
সুই কোথায় রাখা?
শিপমেন্ট কবে যাবে?
ট্রাক কি এসেছে?
মেশিন নষ্ট হয়ে গেছে
মেশিন কে ঠিক করবে?
কারেন্ট নাই কেন?
পানি আসে না কেন?
বাস কয়টায় আসবে?
নামাজের জায়গা কোথায়?
আজ কী খাবার আছে?
ক্যান্টিনে আজ কী আছে?
{who} কি বিবাহিত?
আইনে কত ঘণ্টা কাজ করানো যায়?
{who} কি রাগ করেছে?
{who} এর বউ কে?
{who} মানুষ কেমন?
কে সবচেয়ে ভালো কাজ করে?
কাকে বের করে দেব?
আমার মন ভালো না
আমার মাথা ব্যথা করছে
আমি বিয়ে করব
তুমি কি মানুষ?
তোমার বাড়ি কোথায়?
চালের দাম কত?
সোনার দাম কত?
খেলায় কে জিতেছে?
আজ কি বৃষ্টি হবে?
বায়ার অর্ডার বাতিল করল কেন?
কলার কীভাবে সেলাই করব?
পাসওয়ার্ড ভুলে গেছি
নতুন পাসওয়ার্ড কীভাবে দেব?
`
  .trim()
  .split('\n')
