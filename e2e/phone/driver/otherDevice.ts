import type { Phone } from './phone';

/**
 * Sends a request to the stand-in service as a member who also uses another device. `request` has the form
 * "GET api2 api/point/my": method, host and path.
 */
export async function requestFromOtherDevice(
  phone: Phone,
  memberId: number,
  request: string,
): Promise<unknown> {
  const [method, host, path] = request.split(' ');
  const reply = await fetch(`http://localhost:${phone.service.port}/${path}`, {
    method,
    headers: { 'x-stand-in-host': host!, authorization: `Bearer kavrin-member-${memberId}` },
  });
  return reply.json();
}

/** Returns the points that the member has according to the service, as text with commas: "18,850". */
export async function readBalanceFromService(phone: Phone, memberId: number): Promise<string> {
  const reply = await requestFromOtherDevice(phone, memberId, 'GET api2 api/point/my');
  return (reply as { result: { balance: number } }).result.balance.toLocaleString('en-US');
}
