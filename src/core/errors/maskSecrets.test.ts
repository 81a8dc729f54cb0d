import { maskSecrets } from './maskSecrets';

test.each([
  [
    { AccessTOKEN: 'a', newPassword: { first: 'b' }, id: 7 },
    { AccessTOKEN: '***', newPassword: '***', id: 7 },
  ],
  [{ params: { list: [{ token: 'a' }, null] } }, { params: { list: [{ token: '***' }, null] } }],
  ['/a?token=b&c=1&guest_token=d#e', '/a?token=***&c=1&guest_token=***#e'],
  ['/a?token=b', '/a?token=***'],
  ['/sso?nonce=b&state=c', '/sso?nonce=***&state=c'],
  ['/web/x%3Ftoken%3Db%26c%3D1/d?e', '/web/x%3Ftoken%3D***%26c%3D1/d?e'],
  [
    { form: { licensePlate: '12가3456' }, url: '/prices?licensePlate=12%EA%B0%803456&isPrivately=true' },
    { form: { licensePlate: '***' }, url: '/prices?licensePlate=***&isPrivately=true' },
  ],
  ['/web/x%253FaccessToken%253Db%2526c%253D1', '/web/x%253FaccessToken%253D***%2526c%253D1'],
])('%j reaches the error reporter as %j', (value, masked) => {
  const before = JSON.stringify(value);
  expect(maskSecrets(value)).toEqual(masked);
  expect(JSON.stringify(value)).toBe(before);
});
