import type { Memory } from './memory';

type Sms = { phone: string; text: string };
/** A request, or the running service itself. */
type WithMemory = { memory: Memory };

type Outbox = { sent: Sms[]; isPrinted: boolean };

/** Kept under a name, not by `remembered`: the browser tests load a copy of this module of their own. */
function outboxOf({ memory }: WithMemory): Outbox {
  if (!memory.has('sms')) memory.set('sms', { sent: [], isPrinted: false });
  return memory.get('sms') as Outbox;
}

/** The data writes numbers with hyphens, the app without. */
export const toDigits = (phone: unknown) => String(phone).replace(/\D/g, '');

export const addPhoneHyphens = (digits: string) => digits.replace(/^(\d{3})(\d+)(\d{4})$/, '$1-$2-$3');

/** No message leaves the machine: tests read them here, people in the service's log. */
export function sendSms(sender: WithMemory, phone: string, text: string): void {
  const outbox = outboxOf(sender);
  outbox.sent.push({ phone: toDigits(phone), text });
  if (outbox.isPrinted) console.log(`SMS to ${toDigits(phone)}: ${text}`);
}

/** From now on every message is also printed. */
export function printSms(sender: WithMemory): void {
  outboxOf(sender).isPrinted = true;
}

/** The newest message that a number has received. */
export const lastSmsTo = (sender: WithMemory, phone: string): string | undefined =>
  outboxOf(sender).sent.findLast((sms) => sms.phone === toDigits(phone))?.text;

/** The verification code in it. */
export function codeSentTo(sender: WithMemory, phone: string): string {
  const code = lastSmsTo(sender, phone)?.match(/\[(\d{4})\]/)?.[1];
  if (!code) throw new Error(`No code was sent to ${phone}.`);
  return code;
}
