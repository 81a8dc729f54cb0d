import type { Phone } from './phone';

/** Asks the service as the member with that id, who uses another device beside the phone. */
export async function askElsewhere(phone: Phone, memberId: number, request: string): Promise<unknown> {
  const [method, host, path] = request.split(' ');
  const reply = await fetch(`http://localhost:${phone.service.port}/${path}`, {
    method,
    headers: { 'x-stand-in-host': host!, authorization: `Bearer kavrin-member-${memberId}` },
  });
  return reply.json();
}

/** The balance as the service has it, with commas. */
export async function readBalanceElsewhere(phone: Phone, memberId: number): Promise<string> {
  const reply = await askElsewhere(phone, memberId, 'GET api2 api/point/my');
  return (reply as { result: { balance: number } }).result.balance.toLocaleString('en-US');
}
