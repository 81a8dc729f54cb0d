/*
 * Sends requests straight to the route handlers, without a server, and checks the consulting form
 * from page to stored consultation. All requests share one memory, so what one of them stores is
 * found by the next, also across tests. The tests stay apart because each uses its own member or
 * guest.
 */
import type { EstimateRequestGroup } from '@/estimate/box/types';

import { cars } from '../cars/catalogue';
import { features } from '../features';
import { findRoute } from '../findRoute';
import type { Role, ServiceRequest } from '../http';
import { isForSale } from '../pages/consulting/carSheet';
import { codeSentTo } from '../sms';

const memory = new Map();
const PHONE = '01012345678';
/**
 * There is no phone or password here, so the form is complete only for a signed-in member; a guest
 * has to add both.
 */
const FORM = { id_cargrade: '1029', buy_date: '1', location: '서울', name: '김손님', consent: 'Y' };

type Reply = { field?: string; data: { view: string } & EstimateRequestGroup[] };

async function ask(role: Role, path: string, body?: object, token?: string) {
  const url = new URL(`http://www.kavrin.localhost/${path}`);
  const headers = token ? { authorization: `Bearer ${token}` } : {};
  const method = body ? 'POST' : 'GET';
  const request: ServiceRequest = {
    environment: 'pro',
    method,
    url,
    params: {},
    query: url.searchParams,
    headers,
    body,
    memory,
  };
  const { route, params } = findRoute(features, role, request)!;
  return (await route.handle({ ...request, params })).body as Reply;
}

/**
 * Given fields replace those of FORM. The form travels as one encoded string, and the handler
 * recognises a repeated submission by exactly that string.
 */
const submit = (fields: object, token?: string) =>
  ask('web', 'consulting/requests', { fields: String(new URLSearchParams({ ...FORM, ...fields })) }, token);

test('the form shows no missing value for any model, and its request finds a dealer', async () => {
  // The Map keeps the last grade for sale of each model: the pairs [7, 1] and [7, 2] leave only
  // grade 2.
  for (const id of new Map(cars.filter(isForSale).map(({ model, grade }) => [model.id, grade.id])).values()) {
    const page = String(await ask('web', `consulting?id_cargrade=${id}&pay_type=4&duration=12&options=[1]`));
    // Code in scripts and styles may rightly contain words such as null, so it is not searched.
    const text = page.replace(/<(script|style)>.*?<\/\1>/gs, '');
    expect([id, /.{0,40}(undefined|null|NaN|Infinity|\[object|>0원).{0,20}/.exec(text)?.[0]]).toEqual([
      id,
      undefined,
    ]);

    // The same member requests every car, so the check below relies on the newest consultation
    // being listed first.
    await submit({ id_cargrade: id }, 'kavrin-member-49');
    const { data } = await ask('main', 'v7.1/user/car/request/0', undefined, 'kavrin-member-49');
    expect(data[0]?.list[0]?.list[0]).toMatchObject({
      id_cargrade: id,
      dealer_list: expect.arrayContaining([expect.anything()]),
    });
  }
}, 60_000);

test.each([
  ['1110', '미정', null],
  // Sold out.
  ['1091', '다른 차를 골라 주세요', undefined],
])(
  'car %s, which has no offers, can be requested only if its price is not decided yet',
  async (id, text, dealers) => {
    expect(String(await ask('web', `consulting?id_cargrade=${id}`))).toContain(text);
    await submit({ id_cargrade: id }, 'kavrin-member-48');
    const { data } = await ask('main', 'v7.1/user/car/request/0', undefined, 'kavrin-member-48');
    const requests = data.flatMap(({ list }) => list).flatMap((car) => car.list ?? []);
    expect(requests.find((one) => String(one.id_cargrade) === id)?.dealer_list).toEqual(dealers);
  },
);

test('a guest verifies the phone number once, and can then log in with it', async () => {
  const guest = { phone: PHONE, password: '2580' };
  expect((await submit(guest)).field).toBe('phone');
  await ask('main', 'v7/app/auth/phone/code', { phone: PHONE, mode: 6 });
  await ask('main', 'v7/app/auth/phone/verification', {
    phone: PHONE,
    number: Number(codeSentTo({ memory }, PHONE)),
  });
  // The checks stop at the first invalid field, so the password is reached only after the phone is
  // verified.
  expect((await submit({ ...guest, password: '12' })).field).toBe('password');
  expect((await submit({ ...guest, consent: '' })).field).toBe('consent');

  // Submit the same form twice, as applicants do when the first answer is lost.
  for (const _ of [1, 2]) expect((await submit(guest)).data.view).toContain('kavrin-guest-9003');
  // Another password makes another form, so no earlier answer is reused, and the first success has
  // already used up the verification.
  expect((await submit({ ...guest, password: '0000' })).field).toBe('phone');
  expect((await ask('main', 'v7/app/auth/login/guest', guest)).data).toEqual({
    access_token: 'kavrin-guest-9003',
  });
  expect(
    (await ask('main', 'v7.1/user/car/request/guest/0', undefined, 'kavrin-guest-9003')).data,
  ).toHaveLength(1);
});
