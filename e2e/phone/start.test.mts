/*
 * Starts the app in a simulated phone and checks what a launch shows, sends and asks for. `launch`
 * sets the conditions, such as refused permissions or no network, and returns the phone on which
 * the test acts. The results are read in three ways: from the screen, from the requests that
 * reached the service, and from the recorded calls to native modules. `see` and `sent` wait for
 * something to happen, whereas `shows`, `calls` and `requests` look at the present state, so a
 * waiting step has to come first.
 */
import assert from 'node:assert/strict';

import { HOME, walk, walkOnIos } from './driver/walk';
import { APNS_TOKEN, FCM_TOKEN } from './fakes/device';

const GUIDE = '카브린에서 사용하는 권한을 안내드립니다.';

walk(
  'the first launch shows the guide to permissions before the home, and the next launch does not',
  async (launch) => {
    const phone = await launch({ isFirst: true });
    await phone.see(GUIDE);
    await phone.tap({ role: 'button', name: '확인했어요' });
    // The ad of the day covers the home.
    await phone.tap('그만 보기');
    await phone.see(HOME);
    assert.equal(phone.shows(GUIDE), false);

    await phone.restart();
    // The home must be gone right after the restart. Otherwise the next line could find the screen
    // of the previous launch.
    assert.equal(phone.shows(HOME), false);
    await phone.see(HOME);
    assert.equal(phone.shows(GUIDE), false);
  },
);

walk('a launch registers the device with the IDs of its SDKs', async (launch, system) => {
  const phone = await launch();
  // The version is taken out because its value isn't fixed here. It is compared with the one in
  // the token request below, so both requests have to report the same version.
  const { appVersion, ...checkIn } = (await phone.sent('device/check-in')).body as Record<string, unknown>;
  assert.deepEqual(checkIn, {
    os: system,
    app: 'kavrin-app',
    fcmDeviceId: 'installation-id',
    fcmToken: FCM_TOKEN,
    claims: ['airbridge:airbridge-device-id', 'braze_device_id:braze-device-id'],
  });
  assert.deepEqual((await phone.sent('fcm/token')).body, {
    device_token: FCM_TOKEN,
    device_id: 'installation-id',
    device_type: system,
    app_version: appVersion,
    ad_id: 'advertising-id',
  });
});

walk("Braze gets the token of the system's own push service", async (launch, system) => {
  const phone = await launch();
  await phone.sent('fcm/token');
  // Repeated registrations are fine, as the set merges equal tokens. A second, different token
  // would fail the test.
  const tokens = new Set(phone.calls('BrazeReactBridge', 'registerPushToken').flat());
  assert.deepEqual([...tokens], [system === 'ios' ? APNS_TOKEN : FCM_TOKEN]);
});

walk('a launch asks for the permission for notifications', async (launch, system) => {
  const phone = await launch();
  await phone.see(HOME);
  // Each system asks through another module, and only the Android call names the permission in its
  // arguments.
  const questions = phone.calls(
    system === 'ios' ? 'RNFBMessagingModule' : 'PermissionsAndroid',
    'requestPermission',
  );
  assert.equal(questions.length, 1);
  if (system === 'android') assert.deepEqual(questions, [['android.permission.POST_NOTIFICATIONS']]);
});

walkOnIos("Facebook's SDK starts only after the question about tracking", async (launch) => {
  const phone = await launch({ isFirst: true });
  await phone.see(GUIDE);
  const started = () => phone.calls('FBSettings', 'initializeSDK').length;
  // The sum is 0 only if neither of the two methods was called.
  assert.equal(started() + phone.calls('FBAppLink', 'fetchDeferredAppLink').length, 0);
  // No button of the guide is tapped. The trip to the background and back has to be enough for the
  // SDK to start.
  await phone.goToBackground();
  await phone.comeToFront();
  assert.ok(started() > 0);
});

walkOnIos('tracking is off if the user has refused it', async (launch) => {
  const phone = await launch({ permissions: { tracking: false } });
  await phone.see(HOME);
  await phone.goToBackground();
  await phone.comeToFront();
  // Exactly one call is allowed, so a `true` before or after the refusal would fail, too.
  assert.deepEqual(phone.calls('FBSettings', 'setAdvertiserTrackingEnabled'), [[false]]);
});

walk('a device without the permission for notifications is registered, too', async (launch) => {
  const phone = await launch({ permissions: { notifications: false } });
  await phone.see(HOME);
  assert.equal(phone.requests('fcm/token').length, 1);
});

walk('the remote config also loads on a device without a push service', async (launch) => {
  // This replaces the method of the fake module, so the launch has to cope with a rejected token.
  const getToken = () => Promise.reject(new Error('SERVICE_NOT_AVAILABLE'));
  const phone = await launch({ modules: { RNFBMessagingModule: { getToken } } });
  await phone.see(HOME);
  assert.equal(phone.calls('RNFBConfigModule', 'fetchAndActivate').length > 0, true);
});

walk('a launch offline opens the home, which loads its data once the phone is online', async (launch) => {
  // The app reports that it could not check for a new version.
  const phone = await launch({ isOnline: false, expectedReports: /Network Error/ });
  await phone.see(HOME);
  await phone.see('네트워크 연결을 확인해주세요');
  // This has to be checked before the phone goes online, since the launch then catches up on its
  // requests.
  assert.deepEqual(phone.service.requests, []);

  await phone.setOnline(true);
  await phone.see('네트워크가 다시 연결되었습니다');
  await phone.see('2,847,316 건');
  await phone.sent('device/check-in');
});

walk('with a remote variable, guests see the login after the splash', async (launch) => {
  const phone = await launch({ variables: { myPage: { socialLogin: { enabled: true } } } });
  await phone.tap('회원가입 없이 둘러보기');
  await phone.see(HOME);
});
