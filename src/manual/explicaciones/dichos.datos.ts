/** Se pregunta con la cosa en la mano: "se me cayó la leche", "ya subió la coca". */
export const LO_QUE_SE_VENDE =
  'coca cola refresco cerveza agua leche huevo queso jamon pan bimbo tortilla galletas papas sabritas azucar arroz frijol aceite ' +
  'jitomate cebolla chile limon fruta verdura cigarros jabon papel yogur dulce sopa atun carne pollo salchicha cloro producto cosa';

/**
 * "¿Cómo le hago para…?" se dice de cualquiera. Va "hágole", que empieza igual y también se encuentra, porque a "hago" se le
 * parecen "pago" y "algo".
 */
export const MULETILLAS = 'hagole ya ese esa eso';

/**
 * Cómo se pregunta por algunas explicaciones, palabra por palabra: "no me cuadra la caja". Aquí cabe lo que en sus
 * `palabras` traería además todo lo que significa lo mismo: pagar, cuánto, no, dinero…
 */
export const DICHO_DE_EXPLICACION: ReadonlyMap<string, string> = new Map([
  ['menu', 'no encuentro donde quedo cambiar pantalla regresar cerrar sesion salir usuario salgo aqui'],
  ['buscador', 'no encuentro algo donde quedo'],
  ['tutorial', 'oir otra vez repetir ayuda usa no'],
  ['sin-internet', 'no hay se va señal wifi modem luz cayo sistema'],
  ['demo', 'borrar datos prueba empezar mi practicar hago primero'],

  ['cobrar', 'hacer atender vendo cobro cuenta primera cobrarle le boton apagado cobrar'],
  [
    'buscar-producto',
    `no encuentro cobrar sin lector pasa codigo lee aparece producto existe ${LO_QUE_SE_VENDE}`,
  ],
  ['cantidad', 'llevan lleva varios dos tres iguales'],
  ['granel', 'vendo verdura fruta jamon queso pesar gramos'],
  [
    'formas-pago',
    'pagan paga una parte dos maneras mitad puse era puso equivoque forma paso otra no vales dolares',
  ],
  [
    'fiar',
    `apuntar anotar llevar despues paga luego no trae dinero vecino vecina dar alguien quiere fiado dejar fie fiarle pagar mañana apuntame apunteme ${LO_QUE_SE_VENDE}`,
  ],
  ['espera', 'se le olvido algo fue por otra cosa regresa dejar pendiente guardar cuenta despues'],
  ['retomar', 'volver regresar recuperar antes quedo deje olvido'],
  ['dos-tickets', 'llego otra persona fila cobrar'],
  ['otro-precio', 'dar mas barato hacer dejar menos regatear rebajar cliente'],
  ['accesos', 'poner botones rapidos productos'],
  [
    'devolucion',
    `me equivoque al cobrar cobre mal regreso regresaron devolvieron salio quiere su dinero cambiar producto cancelar se fue de mas le era doble marque senor senora ${LO_QUE_SE_VENDE} no deja hacer acepta ya pasaron muchos dias trae sin ticket algo perdio otro cliente equivocado cancelo cobro forma pago dar doy`,
  ],
  ['faltante', `no hay tengo apuntar algo preguntaron ${LO_QUE_SE_VENDE}`],
  ['cajon', 'no abre cambiar billete'],
  ['imprimir', 'quiere pide factura nota recibo dar sale impresora no imprime saca papel'],
  ['lector', 'no lee sirve pistola pasa escaner codigo barras jala funciona prende'],
  ['cambio', 'paga pago con billete grande cuanto regreso dos billetes di mal mas menos 500 200 1000'],
  ['exacto', 'paga dan completo sin cambio'],
  ['redondear', 'no tengo centavos cerrar cuenta'],
  [
    'pago-parcial',
    'no le alcanza ajusta queda a deber faltan pesos completa completo dinero falta cliente senor senora trae ya entraron termina cobro ticket',
  ],
  [
    'quitar-producto',
    'me equivoque cobrar ya no lo quiere cobre de mas borrar sacar algo fue marque doble marco dos veces puse cuenta',
  ],
  ['ganancia-ticket', 'cuanto gano gane'],
  [
    'no-alcanza',
    'no hay existencia agotado si tengo aparece dice cobrar quiere sistema solo quedan todo 1 2 3 4 5',
  ],
  ['forma-venta-caja', 'vender cigarros sueltos uno por uno huevo pieza'],
  ['promo-caja', 'no aplica cobra hace valer oferta descuento'],

  [
    'alta',
    `meter subir productos nuevos anotar registro agrego hacer refresco marca otro poner ${LO_QUE_SE_VENDE} no reconocido codigo`,
  ],
  [
    'precio',
    `subio subirle bajarle aumento todo subieron sin ${LO_QUE_SE_VENDE} mal ticket otro sale cobra mas caro barato equivocado total trae no`,
  ],
  ['margen', 'cuanto ganarle gano conviene'],
  ['mayoreo', 'comprar llevan mucho mas barato'],
  ['formas-venta', 'cigarros sueltos uno por uno pieza paquete abrir cajetilla abierta'],
  ['minimo', 'avisame acabe falta no se acabe'],
  ['editar-varios', 'subir todos precios muchos'],
  [
    'baja',
    `ya no voy a vender vendo no quiero tener repetido doble dos veces ese ${LO_QUE_SE_VENDE} duplico duplicado mismo codigo`,
  ],
  ['historial', 'me equivoque error regresar como estaba antes precio hice deshacer quien borro'],
  ['importar', 'pasar paso subo mi lista meter meto muchos inventario otro programa'],
  ['codigo', 'no trae no tiene leer escanear lee reconocido no'],
  ['agotados', 'que falta se acabo se acabaron cuanto queda'],
  ['bajo-margen', 'conviene vender no deja no gano'],
  ['aun-almacen', 'recuperar producto borre'],

  [
    'reabastecer',
    `llegaron coca refresco leche pan trajo trajeron proveedor camion entrego meter vino vinieron ${LO_QUE_SE_VENDE}`,
  ],
  ['pago-reabasto', 'pague fiado debo mercancia despues pagarle luego'],
  [
    'merma',
    `se echaron podrido pudrio se rompio se quebro robaron algo tire ratones cayo cayeron frasco botella huevo leche caducada verdura fruta caducidad duro sobraron sobro hormiga ${LO_QUE_SE_VENDE} fue sin pagar rompieron pudrieron quebraron tiraron vencieron`,
  ],
  ['consumo', `me comi tome agarre papas refresco algo para mi casa regale familia ${LO_QUE_SE_VENDE}`],
  ['merma-mal', 'me equivoque anote'],
  ['contar', 'lo que tengo hacer inventario cuanto queda revisar no cuadra ver mi coincide hay'],
  ['apartar', 'salio defectuoso malo mal producto roto caducado'],
  ['intercambio', 'salio defectuoso malo me lo cambian cambio producto'],
  ['compara-costo', `me cobro cobraron mas caro ${LO_QUE_SE_VENDE}`],
  ['merma-motivos', 'robaron robo algo hormiga'],

  ['promo-crear', 'hacer poner barato combo'],
  ['promo-quitar', 'ya acabo borrar no'],
  ['promo-cantidad', 'tres por pesos llevar varios'],

  ['cliente', 'apuntar anotar fiarle vecino vecina persona abrir cuenta alguien quiere fiado dar'],
  [
    'abono',
    'vino me pago pagaron trajo dinero lo que debia cincuenta cien pesos algo vinieron abonaron 20 50 100 200 500 no anote',
  ],
  ['cuenta', 'cuanto me debe deben que se llevo'],
  ['recordar', 'no me paga quiere pagar mandar mensaje avisar ha pagado deudores'],
  ['devolucion-fiado', 'apunte anote de mas deuda otro cliente equivocado'],
  ['corregir-abono', 'pague pago de mas de menos anote'],
  ['perdonar', 'no me quiere pagar pago paga se fue murio borrar'],
  [
    'limite',
    'fiarle cuanto dejar mas menos ya no subirle bajarle llego paso pasa aumentar credito deja deber debe puede',
  ],
  ['cifras-fiado', 'cuanto me deben todos quien debe deudores total'],
  ['telefono-cliente', 'cambio anotar cambiar nombre datos'],

  [
    'lista-compra',
    `que le pido proveedor lista mandado central falta hace mañana hoy comprar traer tengo ${LO_QUE_SE_VENDE} acabo`,
  ],
  ['proveedor-nuevo', 'registrar anotar otro'],
  [
    'pagar-proveedor',
    `le debo leche refresco pan pague de mas cuanto despues luego ${LO_QUE_SE_VENDE} sacar dinero pagar vino`,
  ],
  ['devolver-proveedor', 'salio defectuoso malo regresar caducado'],
  ['whatsapp-proveedor', `hacer pedir mensaje pedido llamar pedirle ${LO_QUE_SE_VENDE} han traido llega no`],
  ['dias-visita', `cuando pasa viene repartidor ${LO_QUE_SE_VENDE}`],

  [
    'abrir-caja',
    'empezar a trabajar comenzar el dia mañana tienda no deja cobrar vender quiere sistema olvido olvide cerrada esta ninguna abierta hay',
  ],
  [
    'corte',
    'no me cuadra hacer cuentas cerrar tienda dia terminar noche cuanto vendi sale olvido olvide cambio turno',
  ],
  ['sacar', 'agarrar tomar pagarle pague llevar banco depositar tengo mucho saque comida'],
  ['meter', 'no tengo hay cambio morralla monedas feria billetes poner dar'],
  ['corregir-corte', 'no me cuadra conte mal equivoque hecho hice cerre falto venta error equivocado'],
  ['desglose', 'no me cuadra cuadro falta sobra faltan pesos 20 50 100 200 500 cuanto debo tener caja'],
  ['cortes-anteriores', 'corte ayer otro dia pasado semana'],
  ['movimientos-turno', 'falta en que se fue'],

  [
    'gasto',
    'pague luz agua gas internet gasolina anotar apuntar compre bolsas sueldo muchacho empleado pagar di dinero basura transporte pasaje cooperacion',
  ],
  ['ingreso', 'recargas servicios comision otro telcel tiempo aire vender saldo'],
  ['gasto-fijo', 'pagar cada semana sueldos internet luz empleado'],
  ['borrar-gasto', 'pague de mas me equivoque repetido dos veces no'],
  ['retiro', 'agarrar agarre para mis gastos mi casa tomar sueldo mio banco'],

  ['periodo', 'cuanto vendi ayer antier semana pasada lunes martes miercoles jueves viernes sabado domingo'],
  ['neta', 'cuanto me queda gano libre estoy ganando perdiendo llevo'],
  ['vendido', 'cuanto vendi ayer hoy que se vendio gano cosa llevo'],
  ['mas-vendido', 'que me conviene vender productos mejores'],
  ['excel', 'mandar al contador contadora impuestos sat iva'],
  ['reimprimir', 'volver imprimir otra vez perdio nota'],
  ['tickets-dia', 'ya no esta donde quedo venta hice perdio hace rato'],
  ['comparar', 'vendo mas menos que antes'],
  ['pdf-comun', 'mandar al contador contadora banco sacar imprimir ventas'],

  ['proteger', 'que no entren entre nadie otra persona nip bloquear pantalla'],
  [
    'acceso',
    'darle permiso contratar contrate entro muchacho muchacha ayudante hijo esposa alguien correr despedir quitar quitarle ya no trabaja se fue alta sobrino hija primo hermano',
  ],
  [
    'permisos',
    'que no toque dinero vea pueda borrar dejar prohibir quitarle correr despedir darle mi hijo muchacho cajera ganancias empleado tengo pide permiso deja tienes esta abrir caja cortes',
  ],
  ['lo-que-hizo', 'me roba robando revisar vigilar muchacho venta hizo cobro equivoco quien borro'],
  ['turnos-empleado', 'le falto dinero muchacho hora entrada salida llego'],
  ['mi-cuenta', 'olvide mi clave incorrecta no entrar acuerdo'],

  ['discreto', 'esconder no vean cuanto gano empleado muchacho'],
  ['lento', 'va tarda se traba mucho muy congela atora pasma pantalla trabo no'],
  [
    'ticketera',
    'no imprime prende sirve jala funciona sale papel acabo blanco epson maquinita termica impresora sin letras raras simbolos rollo cambiar encontre encuentra rayas borroso',
  ],
  ['estado-aparatos', 'no imprime prende sirve jala funciona impresora'],
  ['cajon-cfg', 'no abre sirve'],
  ['bascula', 'no pesa marca bien sirve lee torrey mal prende'],
  [
    'respaldo',
    'seguridad borra no perder perdi mis datos descompuso computadora se borro todo guardar informacion hacer',
  ],
  ['deme-dinero', 'gramos'],
  ['actualizar', 'programa tarvi nuevo'],
  ['nombre-negocio', 'poner letrero ticket sale salga logo logotipo'],
  [
    'tono',
    'pantalla negra blanca modo noche ve letra mas muy grande chica chiquita agrandar no veo bien leer alcanzo brillante',
  ],
  ['buscar-ajuste', 'no encuentro donde cambio algo'],
  ['otra-compu', 'vender en dos tiendas cajas abrir segunda celular'],
  ['llave', 'descompuso computadora cambie perdi recuperar mi tienda'],
  ['buscar-inventario', `cuanto tengo hay queda quedan cuesta precio ${LO_QUE_SE_VENDE} consultar`],
  ['promo-2x1', '2 1 por'],
  ['menu-tickets', 'borrar todo vaciar'],
  ['herramienta-tutorial', 'sonido ruido oigo escucho apagar voz no oye'],
  ['granel-medio', LO_QUE_SE_VENDE],
  ['ordenar-libreta', 'cuaderno'],
  ['te-deben-proveedor', 'trajeron de menos vino incompleto pedido equivoco falto cobraron mas'],
]);
