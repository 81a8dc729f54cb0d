import { maskSecrets } from './maskSecrets';

test.each([
  [
    { AccessTOKEN: 'a', newPassword: { first: 'b' }, id: 7 },
    { AccessTOKEN: '***', newPassword: '***', id: 7 },
  ],
  [{ params: { list: [{ token: 'a' }, null] } }, { params: { list: [{ token: '***' }, null] } }],
  ['/a?token=b&c=1&guest_token=d#e', '/a?token=***&c=1&guest_token=***#e'],
  ['/a?token=b', '/a?token=***'],
])('%j reaches the error reporter as %j', (value, masked) => {
  const before = JSON.stringify(value);
  expect(maskSecrets(value)).toEqual(masked);
  expect(JSON.stringify(value)).toBe(before);
});
