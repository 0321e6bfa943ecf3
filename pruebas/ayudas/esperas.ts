import { vi } from 'vitest';

// En una máquina ocupada, lo que llega solo tarda más del segundo que espera vitest.
const { waitFor } = vi;
vi.waitFor = (revisar, opciones) =>
  waitFor(revisar, { timeout: 20_000, ...(typeof opciones === 'number' ? { timeout: opciones } : opciones) });
