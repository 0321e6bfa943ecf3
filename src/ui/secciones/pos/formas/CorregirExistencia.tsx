import { useState } from 'react';
import { leerNumero, redondearCantidad } from '../../../../base/dinero.ts';
import { formatearCantidad } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../../../base/tipos/comunes.ts';
import { unidadBaseProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Entrada } from '../../../componentes/controles/Campo.tsx';
import { useCamposDeDinero } from '../../../componentes/dinero/useCamposDeDinero.ts';
import { TEXTOS_DE_MEDIDA } from './formas.datos.ts';

interface Propiedades {
  prod: Producto;
  libre: Cantidad;
  /** Antes de que cuente: si no se le va a aceptar, se lo dice. */
  dejaAjustar: () => boolean;
  /** Si no se pudo, lo contado se queda. */
  onAjustar: (real: Cantidad) => boolean;
}

/** El sistema dice que no hay, pero el estante sí: se corrige sin salir de la venta. */
export function CorregirExistencia({ prod, libre, dejaAjustar, onAjustar }: Propiedades) {
  const [abierta, setAbierta] = useState(false);
  const [texto, setTexto] = useState('');
  const base = unidadBaseProducto(prod);
  const { corregir, verbo } = TEXTOS_DE_MEDIDA[base];
  const yaEnTickets = Math.max(0, redondearCantidad(prod.stock - libre));
  const contado = leerNumero(texto);
  const puede = contado !== null && contado >= 0;
  const seguir = () => {
    if (!puede || !onAjustar(redondearCantidad(contado + yaEnTickets))) return;
    setAbierta(false);
    setTexto('');
  };
  // Su Enter corrige; el de la ventana agregaría.
  const campos = useCamposDeDinero(seguir);
  if (!abierta) {
    return (
      <Boton className="vender-corregir" onClick={() => dejaAjustar() && setAbierta(true)}>
        ¿En el estante sí hay? {corregir} y corrige la existencia
      </Boton>
    );
  }

  return (
    <div className="vender-corrige" ref={campos}>
      <p>
        {verbo} lo que queda en el estante, <strong>sin</strong> lo que ya va en este ticket
        {yaEnTickets > 0 && ` (${formatearCantidad(yaEnTickets, base)})`}.
      </p>
      <div>
        <Entrada
          // Se acaba de pedir corregir la existencia.
          autoFocus
          type="number"
          min={0}
          step={base === 'pieza' ? 1 : 0.05}
          inputMode="decimal"
          aria-label="Lo que queda en el estante"
          sufijo={unidadDe(base).corta}
          value={texto}
          onChange={(e) => setTexto(e.target.value)}
        />
        <Boton disabled={!puede} onClick={seguir}>
          Corregir y seguir
        </Boton>
      </div>
    </div>
  );
}
