/*
 * Runs the cleaning of the settings against the real factory values, so a changed default or range
 * moves the expected results. The table covers one section at a time through `guardar`, which
 * gives no earlier values, so what cannot be read falls back to the factory ones. The later tests
 * cover a fallback of the shop's own and a whole saved copy.
 */
import { describe, expect, it } from 'vitest';
import type { SeccionConfig } from '../../base/tipos/config.ts';
import { CONFIG_INICIAL } from './ajustes.datos.ts';
import { configDeCopia, sanearSeccion } from './sanear.ts';

/** Guarda unos cambios sobre la sección de fábrica, como lo hace la tienda. */
const guardar = (seccion: SeccionConfig, cambios: object) =>
  sanearSeccion(seccion, { ...CONFIG_INICIAL[seccion], ...cambios });

describe('una sección de la configuración', () => {
  // Blank text is unreadable and gives the fallback, 21 days, while null turns into 0 and is
  // raised to the minimum, 1.
  it.each([
    ['fiado', { diasTolerancia: ' ' }, { diasTolerancia: 21 }],
    ['fiado', { diasTolerancia: '400' }, { diasTolerancia: 365 }],
    ['fiado', { diasTolerancia: null }, { diasTolerancia: 1 }],
    ['fiado', { alertaLimite: 30.5 }, { alertaLimite: 30.5 }],
    // El cajón abriría con medio centavo que nadie puede contar.
    ['caja', { fondoBase: '500.555' }, { fondoBase: 500.56 }],
    ['inventario', { rojo: 20, amarillo: 10 }, { rojo: 20, amarillo: 20 }],
    ['caja', { denominaciones: [20, 1000, 20, 3] }, { denominaciones: [1000, 20] }],
    ['caja', { denominaciones: [3] }, { denominaciones: CONFIG_INICIAL.caja.denominaciones }],
    ['pos', { redondeoUmbral: 49.5 }, { redondeoUmbral: 50 }],
    ['pos', { redondeoUmbral: 0, aceptaTarjeta: undefined }, { redondeoUmbral: 1, aceptaTarjeta: false }],
    [
      'equipo',
      { avisarCierre: undefined, avisarApertura: false },
      { avisarCierre: true, avisarApertura: false },
    ],
    ['equipo', { permisos: { a1: ['mermas', 'caja', 'xyz'] } }, { permisos: { a1: ['caja', 'mermas'] } }],
    [
      'identidad',
      { negocio: ' ', telefono: '+52 55 1234 5678' },
      { negocio: 'Mi tienda', telefono: '5512345678' },
    ],
  ] as const)('%s con %j se guarda con %j', (seccion, cambios, guardado) => {
    // Compares just the keys named in the row; the rest of the section is not looked at.
    expect(guardar(seccion, cambios)).toMatchObject(guardado);
  });

  it('lo que no se entiende conserva lo que ya tenía la tienda', () => {
    const antes = { ...CONFIG_INICIAL.ia, longitud: 'corta' as const };
    // 'larga' gives way to the earlier 'corta', and `confirmarAcciones` is removed as a retired
    // key.
    const ahora = sanearSeccion('ia', { ...antes, longitud: 'larga', confirmarAcciones: true }, antes);
    expect(ahora).toEqual(antes);
    const caja = { ...CONFIG_INICIAL.caja, fondoBase: 80, denominaciones: [500, 20] };
    expect(sanearSeccion('caja', { ...caja, fondoBase: 'x', denominaciones: 'x' }, caja)).toEqual(caja);
  });
});

it('una copia incompleta se completa con lo de fábrica', () => {
  expect(configDeCopia('basura')).toBe(CONFIG_INICIAL);
  // 200 is lowered to 95, the list in `fiado` contributes nothing, and `otra` disappears because
  // the factory sections decide which names are read.
  const config = configDeCopia({ precios: { margenObjetivo: 200 }, fiado: [], otra: { x: 1 } });
  expect(config).toEqual({ ...CONFIG_INICIAL, precios: { margenObjetivo: 95 } });
});
