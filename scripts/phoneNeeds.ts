import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { networkInterfaces } from 'node:os';
import { join } from 'node:path';

export type System = 'android' | 'ios';

// Checks what `npm run phone` needs on this computer to build the app and run it on a phone.

/** `instructions` say what to do if the requirement is not met. */
type Requirement = [isMet: () => boolean | Promise<boolean>, instructions: string];

const domain = process.env.EXPO_PUBLIC_SERVICE_DOMAIN ?? '';
const javaHome = process.env.JAVA_HOME;

export const ADB = join(process.env.ANDROID_HOME ?? '', 'platform-tools/adb');

/** The address of this computer in the local network, or an example if it has none. */
const localAddress =
  Object.values(networkInterfaces())
    .flat()
    .find((each) => each?.family === 'IPv4' && !each.internal)?.address ?? '192.168.0.5';

/** Returns what a command prints, including errors. Returns "" if there is no such command. */
function readCommandOutput(command: string, argument: string): string {
  const { stdout, stderr } = spawnSync(command, [argument], { encoding: 'utf8' });
  return `${stdout ?? ''}${stderr ?? ''}`;
}

/** True if the version in a command's output is in this range. `pattern` captures the version. */
function hasVersion(output: string, pattern: RegExp, minimum: number, maximum = Infinity): boolean {
  const version = Number(pattern.exec(output)?.[1] ?? 0);
  return version >= minimum && version <= maximum;
}

/** True if a server answers at this address without an error. */
const isReachable = (url: string) =>
  fetch(url, { signal: AbortSignal.timeout(10_000) }).then(
    ({ ok }) => ok,
    () => false,
  );

/** The order matters: an earlier requirement that is not met can be the reason why a later one is not met either. */
const REQUIREMENTS: Record<'both' | System, Requirement[]> = {
  both: [
    [
      () => /^(?!.*localhost)./.test(domain),
      `A phone has to find this computer. Type in both terminals, and start "npm run dev" in the first one:
  export EXPO_PUBLIC_SERVICE_DOMAIN=kavrin.${localAddress}.nip.io:8080`,
    ],
    [
      () => !domain || isReachable(`http://www.${domain}/event/a`),
      `http://www.${domain}/event/a does not answer. Either "npm run dev" is not running in the first terminal with
  the same EXPO_PUBLIC_SERVICE_DOMAIN, or this computer has another address by now (${localAddress}), or the router
  blocks such names: then give this computer and the phone a public DNS server.`,
    ],
    [
      () => isReachable('http://localhost:8081/status'),
      'The bundler of "npm run dev" is not running on port 8081.',
    ],
  ],
  android: [
    [
      () => Boolean(process.env.KAKAO_MAVEN_REPOSITORY),
      `Gradle has to know where Kakao's SDK is. https://developers.kakao.com/docs/latest/en/android/getting-started
  names the address, after "maven" and "url":
  export KAKAO_MAVEN_REPOSITORY=https://…`,
    ],
    [
      () => existsSync(ADB),
      `ANDROID_HOME has to be the folder of the Android SDK. Android Studio shows it in Settings, Android SDK. On a Mac:
  export ANDROID_HOME=~/Library/Android/sdk`,
    ],
    [
      () =>
        hasVersion(
          readCommandOutput(javaHome ? join(javaHome, 'bin/java') : 'java', '-version'),
          /version "(\d+)/,
          17,
          24,
        ),
      `JAVA_HOME has to be the folder of a JDK from 17 to 24. Kotlin fails under a newer one. Best is 17, with which
  all libraries are compiled. On a Mac:
  brew install --cask zulu@17
  export JAVA_HOME=/Library/Java/JavaVirtualMachines/zulu-17.jdk/Contents/Home`,
    ],
  ],
  ios: [
    [
      () => hasVersion(readCommandOutput('xcodebuild', '-version'), /Xcode (\d+)/, 26),
      `Xcode 26 or later is missing. The libraries need its Swift, and the store takes nothing older. Install it from
  the App Store, which may ask for a newer macOS first, and open it once. If it is there already:
  sudo xcode-select --switch /Applications/Xcode.app`,
    ],
    [() => readCommandOutput('pod', '--version') !== '', 'CocoaPods is missing:\n  brew install cocoapods'],
  ],
};

/** Returns instructions for each requirement of Android or iOS that this computer doesn't meet. */
export async function findMissingRequirements(system: System): Promise<string[]> {
  const requirements = [...REQUIREMENTS.both, ...REQUIREMENTS[system]];
  const areMet = await Promise.all(requirements.map(([isMet]) => isMet()));
  return requirements.filter((_, index) => !areMet[index]).map(([, instructions]) => instructions);
}
