import type { Memory } from './memory';

type Sms = { phone: string; text: string };
/** A request, or the running service: both have the memory with the messages. */
type WithMemory = { memory: Memory };

type Outbox = { sent: Sms[]; isPrinted: boolean };

/**
 * The messages that the service has sent. Browser tests load this module twice, and both copies must find the same
 * messages. `createServiceState` would create an outbox for each copy.
 */
function outboxOf({ memory }: WithMemory): Outbox {
  if (!memory.has('sms')) memory.set('sms', { sent: [], isPrinted: false });
  return memory.get('sms') as Outbox;
}

/** A phone number without hyphens. The data has numbers with hyphens, but the app sends them without. */
export const toDigits = (phone: unknown) => String(phone).replace(/\D/g, '');

export const addPhoneHyphens = (digits: string) => digits.replace(/^(\d{3})(\d+)(\d{4})$/, '$1-$2-$3');

/** Stores a text message instead of sending it. Tests read it with `lastSmsTo`, developers in the log of the service. */
export function sendSms(sender: WithMemory, phone: string, text: string): void {
  const outbox = outboxOf(sender);
  outbox.sent.push({ phone: toDigits(phone), text });
  if (outbox.isPrinted) console.log(`SMS to ${toDigits(phone)}: ${text}`);
}

/** Switches the log on: the service prints every message that it sends from now on. */
export function printSms(sender: WithMemory): void {
  outboxOf(sender).isPrinted = true;
}

/** The newest message to this phone number. */
export const lastSmsTo = (sender: WithMemory, phone: string): string | undefined =>
  outboxOf(sender).sent.findLast((sms) => sms.phone === toDigits(phone))?.text;

/** The verification code in the newest message to this phone number. */
export function codeSentTo(sender: WithMemory, phone: string): string {
  const code = lastSmsTo(sender, phone)?.match(/\[(\d{4})\]/)?.[1];
  if (!code) throw new Error(`No code was sent to ${phone}.`);
  return code;
}
