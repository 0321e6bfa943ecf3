import { expect, test } from 'vitest';
import { dibujar } from '../comunes/pruebas/dibujar';
import { IconCart } from '../iconos/iconos';
import { Riel } from './Riel';

const MODULOS = [
  { id: 'pos', nombre: 'Punto de venta', icon: IconCart, tecla: 'Ctrl + 1' },
  { id: 'fiado', nombre: 'Fiado', icon: IconCart },
];

test.each([
  [false, ['Punto de venta · tecla Ctrl + 1', 'Fiado']],
  [true, ['Punto de venta · tecla Ctrl + 1', 'Hay un cobro a medias: termínalo antes de moverte']],
])(
  'el menú abierto, que tapa al riel, también dice la tecla y por qué no deja pasar (cobrando: %s)',
  (bloqueado, ayudas) => {
    dibujar(
      <Riel
        abierto
        actual="pos"
        alElegir={() => {}}
        bloqueado={bloqueado}
        modulos={MODULOS}
        pie={[]}
        negocio="La Esquina"
        usuario="Lupita"
        caja="Caja cerrada"
      />,
    );
    const de = (clase: string) =>
      [...document.querySelectorAll<HTMLElement>(clase)].map(({ title }) => title);
    expect(de('.cajon-item')).toEqual(ayudas);
    expect(de('.rail-boton')).toEqual(ayudas);
  },
);
