import { createContext, useState, type ReactNode } from 'react';

export type LayoutTheme = 'light' | 'dark';
type Layout = { theme: LayoutTheme; changeTheme: (theme: LayoutTheme) => void };

/** Light or dark: the frame around the screens, which a screen can change. */
export const LayoutContext = createContext<Layout>({ theme: 'light', changeTheme: () => undefined });

export function LayoutProvider({ children }: { children: ReactNode }) {
  const [theme, changeTheme] = useState<LayoutTheme>('light');
  return <LayoutContext value={{ theme, changeTheme }}>{children}</LayoutContext>;
}
