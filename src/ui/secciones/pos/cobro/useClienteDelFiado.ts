import { useMemo, useState } from 'react';
import { pistaDeCorreo, problemaDeTelefono } from '../../../../base/contacto.ts';
import { leerNumero } from '../../../../base/dinero.ts';
import { claveDia } from '../../../../base/fechas.ts';
import { minusculaInicial } from '../../../../base/texto.ts';
import type { Cliente } from '../../../../base/tipos/clientes.ts';
import type { ClaveDia, Pesos } from '../../../../base/tipos/comunes.ts';
import { clienteRepetido } from '../../../../reglas/clientes/ficha.ts';
import { revisarLimiteFiado } from '../../../../reglas/clientes/riesgo.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';

export interface FichaNueva {
  nombre: string;
  referencia: string;
  limite: string;
  telefono: string;
  correo: string;
}

/** A quién se le fía: alguien de la libreta o alguien que se da de alta al cerrar la venta. */
export function useClienteDelFiado(aDeber: Pesos) {
  const { clientes, fiado, altaCliente, toast } = useStore((t) => ({
    clientes: t.clientes,
    fiado: t.config.fiado,
    altaCliente: t.altaCliente,
    toast: t.toast,
  }));
  const { dejaPasar } = useTareas();
  const [elegidoId, setElegidoId] = useState('');
  const [esNuevo, setEsNuevo] = useState(false);
  const fichaDe = (nombre: string): FichaNueva => ({
    nombre,
    referencia: '',
    limite: String(fiado.limiteDefault),
    telefono: '',
    correo: '',
  });
  const [ficha, setFicha] = useState(() => fichaDe(''));
  const [diaTecleado, setDiaTecleado] = useState<ClaveDia | '' | null>(null);

  const elegido = useMemo(() => clientes.find((c) => c.id === elegidoId) ?? null, [clientes, elegidoId]);
  const { nombre, referencia } = ficha;
  const repetido = useMemo(
    () => (esNuevo && nombre.trim() ? clienteRepetido(clientes, nombre, referencia) : null),
    [clientes, esNuevo, nombre, referencia],
  );
  const limite = elegido ? elegido.limite : (leerNumero(ficha.limite) ?? 0);
  const deudaPrevia = elegido?.deuda ?? 0;

  const diaDelCliente =
    elegido && elegido.deuda > 0 && elegido.pagaEl && elegido.pagaEl >= claveDia(new Date())
      ? elegido.pagaEl
      : '';

  /** El cliente del cobro; si es nuevo, lo da de alta. Null si no hay o no se pudo. */
  function asegurarCliente(): Cliente | null {
    if (elegido) return elegido;
    if (!esNuevo || !nombre.trim()) return null;
    const { telefono, correo } = ficha;
    const malTelefono = problemaDeTelefono(telefono);
    const malCorreo = pistaDeCorreo(correo);
    if (malTelefono) toast(`No guardé el teléfono: ${minusculaInicial(malTelefono)}`, 'bad');
    if (malCorreo) toast(`No guardé el correo: ${minusculaInicial(malCorreo)}`, 'bad');
    const nuevo: Cliente | null = altaCliente({
      nombre: nombre.trim(),
      referencia,
      limite: leerNumero(ficha.limite) || fiado.limiteDefault,
      telefono,
      correo,
    });
    if (!nuevo) return null;
    // Si el cobro se rechaza y se intenta otra vez, ya es él.
    setElegidoId(nuevo.id);
    setEsNuevo(false);
    return nuevo;
  }

  /** Lo escrito para uno no es de otro: ni su teléfono, ni el día en que paga. */
  function cambiarDePersona(id: string, nombreNuevo: string | null): void {
    setElegidoId(id);
    setEsNuevo(nombreNuevo !== null);
    setFicha(fichaDe(nombreNuevo ?? ''));
    setDiaTecleado(null);
  }

  return {
    clientes,
    elegido,
    esNuevo,
    ficha,
    repetido,
    limite,
    deudaPrevia,
    pagaEl: diaTecleado ?? diaDelCliente,
    cuentaConLimite: revisarLimiteFiado({ deudaPrevia, aDeber, limite }),
    /** Falta decir a quién, o se confundiría con alguien que ya está. */
    bloqueado: elegido ? false : !esNuevo || !nombre.trim() || repetido !== null,
    /** De quien se da de alta se escribió más que el nombre. */
    hayCaptura: esNuevo && [referencia, ficha.telefono, ficha.correo].some((dato) => dato.trim() !== ''),
    elegir: (id: string) => cambiarDePersona(id, null),
    /** Contesta si se puede. */
    empezarNuevo(escrito: string): boolean {
      const deja = dejaPasar('cliente');
      if (deja) cambiarDePersona('', escrito);
      return deja;
    },
    cambiarFicha: (cambio: Partial<FichaNueva>) => setFicha((f) => ({ ...f, ...cambio })),
    setPagaEl: setDiaTecleado,
    asegurarCliente,
  };
}

export type ClienteDelFiado = ReturnType<typeof useClienteDelFiado>;
