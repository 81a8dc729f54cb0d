import { maskForReport, maskSecrets } from './maskSecrets';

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
  ['/web/x%253FaccessToken%253Db%2526c%253D1', '/web/x%253FaccessToken%253D***%2526c%253D1'],
])('%j reaches the error reporter as %j', (value, masked) => {
  const before = JSON.stringify(value);
  expect(maskForReport(value)).toEqual(masked);
  expect(JSON.stringify(value)).toBe(before);
});

test('a car is told by its plate in the address bar, and not in a crash report', () => {
  const address = '/myCarPrice?licensePlate=12%EA%B0%803456&isPrivately=true';
  expect(maskSecrets(address)).toBe(address);
  expect(maskForReport({ address, licensePlate: '12가3456' })).toEqual({
    address: '/myCarPrice?licensePlate=***&isPrivately=true',
    licensePlate: '***',
  });
});
