/*
 * Tests the policy screens through what the user sees and presses, then checks the policy pages
 * that a local service delivers. The cases share one Redux store and one environment setting, so
 * they compare with an earlier state or reset it.
 */
import { CommonActions } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import axios from 'axios';

import { toggleEnv } from '@/core/config/environment';
import { OPERATOR } from '@/core/config/operator';
import { navigationRef } from '@/core/navigation/navigation';
import { store } from '@/shell/store';
import { policies } from '@service/features/policies';
import { mockPage } from '@test/mockHostedPage';
import { renderStack, topRoute } from '@test/renderStack';
import { runService } from '@test/service';

import CommunityPolicyScreen from './CommunityPolicyScreen';
import { TermsOfServiceV1 } from './policyDocuments';
import PolicyScreen from './PolicyScreen';
import PrivacyPolicyScreen from './PrivacyPolicyScreen';

jest.mock('@/platform/hostedPage', () => jest.requireActual('@test/mockHostedPage'));
jest.mock('@/platform/inlinePage', () => ({ InlinePage: 'InlinePage' }));
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);

const service = runService();
// One test switches to the development servers. Without this reset, later tests would keep using
// them.
afterEach(() => toggleEnv('pro'));

/**
 * The names of the sign-up form's fields that are exactly `true`. Other values in the form are
 * skipped.
 */
const agreements = () =>
  Object.entries(store.getState().signup.form).flatMap(([name, value]) => (value === true ? name : []));

test.each([
  ['privacy', '개인정보 처리방침', []],
  ['communityPolicy', '커뮤니티 이용규칙', []],
  ['location', '위치 기반 서비스 이용약관', ['locationAgreement']],
])('agreeing to the policy "%s"', async (key, title, flags) => {
  // The store keeps agreements from earlier cases. So only flags that are new since this point
  // count.
  const before = agreements();
  await renderStack('Policy', PolicyScreen);
  // "Policy" lies above "Main", so that agreeing can return there. The policy to show is given as
  // the route's key.
  const routes = [{ name: 'Main' }, { key, name: 'Policy' }];
  act(() => navigationRef.dispatch(CommonActions.reset({ index: 1, routes })));
  expect(screen.getByText(title)).toBeOnTheScreen();
  fireEvent.press(screen.getByText('동의'));
  expect(agreements().filter((flag) => !before.includes(flag))).toEqual(flags);
  expect(topRoute()[0]).toBe('Main');
});

// The privacy policy follows the selected environment, but the community policy stays on the
// production host.
test.each([
  [PrivacyPolicyScreen, 'Ver 7.0', 'Ver 5.0', /^http:\/\/dev-www\..*\/static\/privacy-policy-v5\.html$/],
  [CommunityPolicyScreen, 'Ver 2.0', 'Ver 1.0', /^http:\/\/www\..*\/static\/community-policy-v1\.html$/],
])(
  'with the development servers, %p shows %s first, and then the selected %s',
  async (Screen, first, picked, address) => {
    await toggleEnv('dev');
    await renderStack('TOS', Screen);
    fireEvent.press(screen.getByText(first));
    fireEvent.press(await screen.findByText(picked));
    expect(mockPage.props.url).toMatch(address);
  },
);

// Each article gives two paragraphs, and the closing line gives one: 20 × 2 + 1 = 41.
test('the first version of the terms has twenty articles with headings, and a closing line', () => {
  render(<TermsOfServiceV1 />);
  expect(screen.getAllByText(/^제\d+조 \([^)]+\)$/)).toHaveLength(20);
  expect(screen.getAllByText(/./)).toHaveLength(41);
});

test('all ten hosted policies name the operator, and show no placeholder or Markdown', async () => {
  expect(policies).toHaveLength(10);
  for (const { path } of policies) {
    const { data } = await axios.get<string>(`http://www.kavrin.localhost:${service.current.port}/${path}`);
    const body = data.split('<body>')[1];
    expect(body).toContain(OPERATOR.email);
    // With the `m` flag, `^` matches at the start of each line, so list and heading marks are
    // found anywhere in the body.
    expect(body).not.toMatch(/\{\{|\*\*|\||^(- |#|\d+\. )/m);
  }
});
