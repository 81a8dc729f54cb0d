import { createContext, useState, type ReactNode } from 'react';

export type LayoutTheme = 'light' | 'dark';
type Layout = { theme: LayoutTheme; changeTheme: (theme: LayoutTheme) => void };

/** The colour theme of the area around the screens, such as the status bar. A screen can change this theme. */
export const LayoutContext = createContext<Layout>({ theme: 'light', changeTheme: () => undefined });

export function LayoutProvider({ children }: { children: ReactNode }) {
  const [theme, changeTheme] = useState<LayoutTheme>('light');
  return <LayoutContext value={{ theme, changeTheme }}>{children}</LayoutContext>;
}
